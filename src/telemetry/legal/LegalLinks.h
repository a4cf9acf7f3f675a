#pragma once

// Opens the legal web pages of the player's country. Each address is a setting, such as privacy_url or terms_url_fr.
namespace LegalLinks {

// Chooses the set of pages, once.
void LoadLinks();

void OpenPrivacyPolicy();
void OpenTermsOfService();
void OpenAdNetworkPartnersLink();
void OpenCCPALink();

}  // namespace LegalLinks
