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

/** What keeps the key from being saved. One that can't be right is never saved, not even switched off. */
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

/** Whether a code can be made of it, whatever the switch says. */
export const isComplete = (pix: PixSettings) =>
  Object.keys(pixFaults({ ...pix, enabled: true })).length === 0;

/** The store's own name or city, in the letters that every bank's app can read. */
export function toPixText(text: string | null, maxLength: number): string {
  return stripDiacritics(text ?? '')
    .toUpperCase()
    .replace(/[^A-Z0-9 .,-]/g, '')
    .slice(0, maxLength)
    .trim();
}
