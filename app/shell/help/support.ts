import { brandConfig } from '@torvi/contracts';

interface SupportChannels {
  email: string;
  whatsapp: string;
}

/** Either is empty where there is no such channel. */
export const support: SupportChannels = {
  email: brandConfig.supportEmail,
  whatsapp: brandConfig.supportWhatsapp,
};

export const hasSupport = support.email !== '' || support.whatsapp !== '';
