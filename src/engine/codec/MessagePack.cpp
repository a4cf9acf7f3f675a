#include "engine/codec/MessagePack.h"

#include <msgpack.h>

namespace {

int AppendPackedBytes(void* output, const char* bytes, size_t size) {
    static_cast<std::string*>(output)->append(bytes, size);
    return 0;
}

void Pack(msgpack_packer* packer, const Value& value, int depth) {
    if (depth == MessagePack::kMaxDepth && (value.IsArray() || value.IsMap())) {
        throw CodecError("the value is nested too deeply for MessagePack");
    }
    switch (value.type()) {
        case ValueType::Null: msgpack_pack_nil(packer); return;
        case ValueType::Bool: value.AsBool() ? msgpack_pack_true(packer) : msgpack_pack_false(packer); return;
        case ValueType::Integer: msgpack_pack_int64(packer, value.AsLong()); return;
        case ValueType::Float: msgpack_pack_float(packer, value.AsFloat()); return;
        case ValueType::Double: msgpack_pack_double(packer, value.AsDouble()); return;
        case ValueType::String:
            msgpack_pack_str_with_body(packer, value.AsString().data(), value.AsString().size());
            return;
        case ValueType::Bytes:
            msgpack_pack_bin_with_body(packer, value.AsBytes().data(), value.AsBytes().size());
            return;
        case ValueType::Array:
            msgpack_pack_array(packer, value.items().size());
            for (const Value& item : value.items()) Pack(packer, item, depth + 1);
            return;
        case ValueType::Map:
            msgpack_pack_map(packer, value.entries().size());
            for (const Value::Entry& entry : value.entries()) {
                Pack(packer, entry.key, depth + 1);
                Pack(packer, entry.value, depth + 1);
            }
            return;
    }
}

Value Unpack(const msgpack_object& object) {
    const msgpack_object_union& via = object.via;
    switch (object.type) {
        case MSGPACK_OBJECT_NIL: return {};
        case MSGPACK_OBJECT_BOOLEAN: return via.boolean;
        case MSGPACK_OBJECT_POSITIVE_INTEGER:
            return std::in_range<int64_t>(via.u64) ? Value(via.u64) : Value(static_cast<double>(via.u64));
        case MSGPACK_OBJECT_NEGATIVE_INTEGER: return via.i64;
        case MSGPACK_OBJECT_FLOAT32: return static_cast<float>(via.f64);
        case MSGPACK_OBJECT_FLOAT64: return via.f64;
        case MSGPACK_OBJECT_STR: return std::string_view(via.str.ptr, via.str.size);
        case MSGPACK_OBJECT_BIN: return Value::Bytes(std::string(std::string_view(via.bin.ptr, via.bin.size)));
        case MSGPACK_OBJECT_ARRAY: {
            Value array = Value::Array();
            array.items().reserve(via.array.size);
            for (const msgpack_object& item : std::span(via.array.ptr, via.array.size)) array.Add(Unpack(item));
            return array;
        }
        case MSGPACK_OBJECT_MAP: {
            Value map = Value::Map();
            for (const auto& entry : std::span(via.map.ptr, via.map.size))
                map.Set(Unpack(entry.key), Unpack(entry.val));
            return map;
        }
        default: throw CodecError("the MessagePack data holds an extension type");
    }
}

}  // namespace

std::string MessagePack::Write(const Value& value) {
    std::string bytes;
    msgpack_packer packer;
    msgpack_packer_init(&packer, &bytes, AppendPackedBytes);
    Pack(&packer, value, 0);
    return bytes;
}

Value MessagePack::Parse(std::string_view bytes) {
    msgpack_unpacked unpacked;
    msgpack_unpacked_init(&unpacked);
    const std::unique_ptr<msgpack_unpacked, void (*)(msgpack_unpacked*)> release(&unpacked, msgpack_unpacked_destroy);
    size_t used = 0;
    const msgpack_unpack_return result = msgpack_unpack_next(&unpacked, bytes.data(), bytes.size(), &used);
    if (result == MSGPACK_UNPACK_CONTINUE) throw CodecError("the MessagePack data ends too early");
    if (result != MSGPACK_UNPACK_SUCCESS || used != bytes.size()) throw CodecError("the data is not MessagePack");
    return Unpack(unpacked.data);
}
