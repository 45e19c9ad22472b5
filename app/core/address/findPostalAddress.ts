import { postalCodesUrl } from '../platform/settings.ts';

/** The fields of an address that follow from its CEP. */
export interface PostalAddress {
  street: string;
  district: string;
  city: string;
  state: string;
}

/** What the service leaves out is undefined. Small towns have a CEP whose street and district are empty. */
export type FoundAddress = { [Field in keyof PostalAddress]: string | undefined };

interface PostalAnswer {
  /** Set for a CEP that does not exist. */
  erro?: boolean | string;
  logradouro?: string;
  bairro?: string;
  localidade?: string;
  uf?: string;
}

/** What the postal-code service knows of 8 digits; null when they don't exist. Rejects when it can't be asked. */
export async function findPostalAddress(
  cep: string,
  signal: AbortSignal,
): Promise<FoundAddress | null> {
  const response = await fetch(`${postalCodesUrl}/ws/${cep}/json/`, {
    signal,
    credentials: 'omit',
  });
  const answer: PostalAnswer = await response.json();
  if (!response.ok) throw new Error(`CEP ${cep}: ${response.status}`);
  if (answer.erro) return null;
  const { logradouro, bairro, localidade, uf } = answer;
  return { street: logradouro, district: bairro, city: localidade, state: uf };
}
