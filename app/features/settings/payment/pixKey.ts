import {
  isValidPixKey,
  type PixKeyType,
  type PixSettings,
  stripDiacritics,
} from '@torvi/contracts';

export const pixKeyTypeLabels: Readonly<Record<PixKeyType, string>> = {
  cpf: 'CPF',
  cnpj: 'CNPJ',
  email: 'E-mail',
  phone: 'Celular',
  random: 'Chave aleatória',
};

interface PixFaults {
  key?: string | undefined;
  merchantName?: string | undefined;
  merchantCity?: string | undefined;
}

/** Returns the errors that prevent saving. An invalid key is an error even while Pix is switched off. */
export function pixFaults(pix: PixSettings): PixFaults {
  const isMissing = (text: string) => pix.enabled && text.trim() === '';
  const isWrong = pix.key.trim() !== '' && !isValidPixKey(pix.key, pix.keyType);
  return {
    ...(isMissing(pix.key) && { key: 'Informe a chave Pix.' }),
    ...(isWrong && { key: `Chave inválida para o tipo ${pixKeyTypeLabels[pix.keyType]}.` }),
    ...(isMissing(pix.merchantName) && { merchantName: 'Informe o nome de quem recebe.' }),
    ...(isMissing(pix.merchantCity) && { merchantCity: 'Informe a cidade.' }),
  };
}

/** Tells whether the settings are complete enough to create a QR code, even while Pix is switched off. */
export const isComplete = (pix: PixSettings) =>
  Object.keys(pixFaults({ ...pix, enabled: true })).length === 0;

/** Converts the store's name or city to capital letters without accents, which every bank's app can read. */
export function toPixText(text: string | null, maxLength: number): string {
  return stripDiacritics(text ?? '')
    .toUpperCase()
    .replace(/[^A-Z0-9 .,-]/g, '')
    .slice(0, maxLength)
    .trim();
}
