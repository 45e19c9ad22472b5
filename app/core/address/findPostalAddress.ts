import { postalCodesUrl } from '../platform/settings.ts';

/** The fields of an address that follow from its CEP. */
export interface PostalAddress {
  street: string;
  district: string;
  city: string;
  state: string;
}

interface PostalAnswer {
  /** Set for a CEP that does not exist. */
  erro?: boolean | string;
  logradouro?: string;
  bairro?: string;
  localidade?: string;
  uf?: string;
}

/** What the postal-code service knows of 8 digits. Rejects when it knows nothing or can't be asked. */
export async function findPostalAddress(
  cep: string,
  signal: AbortSignal,
): Promise<Partial<PostalAddress>> {
  const response = await fetch(`${postalCodesUrl}/ws/${cep}/json/`, {
    signal,
    credentials: 'omit',
  });
  const { erro, logradouro, bairro, localidade, uf }: PostalAnswer = await response.json();
  if (!response.ok || erro) throw new Error(`CEP ${cep} não encontrado`);
  return {
    ...(logradouro !== undefined && { street: logradouro }),
    ...(bairro !== undefined && { district: bairro }),
    ...(localidade !== undefined && { city: localidade }),
    ...(uf !== undefined && { state: uf }),
  };
}
