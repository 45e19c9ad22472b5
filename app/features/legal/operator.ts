import { brandConfig, formatTaxId, joined } from '@torvi/contracts';

/** Who runs this installation, as set for the build. All of it may be missing. */
interface Operator {
  name: string;
  cnpj: string;
  address: string;
}

const settings = import.meta.env;
const setting = (value: string | undefined) => (value ?? '').trim();
const supportEmail = brandConfig.supportEmail.trim();
const ownPrivacyEmail = setting(settings['VITE_PRIVACY_EMAIL']);

/** Change both whenever a legal text changes. */
export const legalVersion = 'Versão 1.0, outubro de 2026';

export const operatorIdentity = identityOf({
  name: setting(settings['VITE_OPERATOR_NAME']),
  cnpj: setting(settings['VITE_OPERATOR_CNPJ']),
  address: setting(settings['VITE_OPERATOR_ADDRESS']),
});

export const contactEmail = supportEmail || ownPrivacyEmail;
export const privacyEmail = ownPrivacyEmail || supportEmail;
export const privacyOfficer = setting(settings['VITE_PRIVACY_OFFICER']);

/** The site of the national data-protection authority. */
export const dataAuthorityUrl =
  setting(settings['VITE_DATA_AUTHORITY_URL']) || 'https://www.gov.br/anpd';

/** The operator in the middle of a sentence; empty when nothing is known. */
export function identityOf({ name, cnpj, address }: Operator): string {
  const taxId = cnpj && `CNPJ ${formatTaxId(cnpj)}`;
  const seat = address.replace(/[\s.,;]+$/, '');
  const company = name ? joined(', ', [name, taxId]) : taxId && `empresa inscrita no ${taxId}`;
  if (!seat) return company;
  return company ? `${company}, com sede em ${seat}` : `empresa com sede em ${seat}`;
}

/** "quem opera a plataforma: Loja Boa Ltda." */
export function operatorSentence(role: string): string {
  return withFinalPeriod(joined(': ', [role, operatorIdentity]));
}

export function withFinalPeriod(text: string): string {
  return /[.!?]$/.test(text) ? text : `${text}.`;
}
