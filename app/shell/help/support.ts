import { brandConfig } from '@torvi/contracts';

interface SupportChannels {
  email: string;
  whatsapp: string;
}

/** Contact data of the support. Empty: there is no such contact. */
export const support: SupportChannels = {
  email: brandConfig.supportEmail,
  whatsapp: brandConfig.supportWhatsapp,
};

export const hasSupport = support.email !== '' || support.whatsapp !== '';
