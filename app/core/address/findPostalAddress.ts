import { postalCodesUrl } from '../platform/settings.ts';

/** Parts of an address that its CEP determines. */
export interface PostalAddress {
  street: string;
  district: string;
  city: string;
  state: string;
}

/**
 * Address found for a CEP. A field is undefined if the response lacks it. In small towns with a single CEP, street and
 * district are empty.
 */
export type FoundAddress = { [Field in keyof PostalAddress]: string | undefined };

interface PostalAnswer {
  /** Set when the CEP doesn't exist. */
  erro?: boolean | string;
  logradouro?: string;
  bairro?: string;
  localidade?: string;
  uf?: string;
}

/** Looks up the address of a CEP, given as 8 digits. Null: the CEP doesn't exist. Rejects when the request fails. */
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
