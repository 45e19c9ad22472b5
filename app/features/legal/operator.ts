import { brandConfig, formatTaxId, joined, withFinalPeriod } from '@torvi/contracts';

/** Company that runs this installation, from the build's environment variables. Each value can be empty. */
interface Operator {
  name: string;
  cnpj: string;
  address: string;
}

const settings = import.meta.env;
const setting = (value: string | undefined) => (value ?? '').trim();
const supportEmail = brandConfig.supportEmail.trim();
const ownPrivacyEmail = setting(settings['VITE_PRIVACY_EMAIL']);

/** Version number and date of the legal documents. Change both whenever one of the texts changes. */
export const legalVersion = 'Versão 1.0, outubro de 2026';

export const operatorIdentity = companyIdentityText({
  name: setting(settings['VITE_OPERATOR_NAME']),
  cnpj: setting(settings['VITE_OPERATOR_CNPJ']),
  address: setting(settings['VITE_OPERATOR_ADDRESS']),
});

export const contactEmail = supportEmail || ownPrivacyEmail;
export const privacyEmail = ownPrivacyEmail || supportEmail;
export const privacyOfficer = setting(settings['VITE_PRIVACY_OFFICER']);

export const dataAuthorityUrl =
  setting(settings['VITE_DATA_AUTHORITY_URL']) || 'https://www.gov.br/anpd';

/** Returns name, tax id and address of the company, to be used within a sentence. Empty: none of them is set. */
export function companyIdentityText({ name, cnpj, address }: Operator): string {
  const taxId = cnpj && `CNPJ ${formatTaxId(cnpj)}`;
  const seat = address.replace(/[\s.,;]+$/, '');
  const company = name ? joined(', ', [name, taxId]) : taxId && `empresa inscrita no ${taxId}`;
  if (!seat) return company;
  return company ? `${company}, com sede em ${seat}` : `empresa com sede em ${seat}`;
}

/** Completes a sentence with the company that runs the app: "quem opera a plataforma: Loja Boa Ltda." */
export function operatorSentence(role: string): string {
  return withFinalPeriod(joined(': ', [role, operatorIdentity]));
}
