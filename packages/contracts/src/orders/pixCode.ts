import { entryOf } from '../entryOf.ts';
import { normalizeWhatsapp } from '../format/contact.ts';
import { isValidTaxId, normalizeTaxId } from '../format/documents.ts';
import { digitsOnly } from '../format/text.ts';
import { maxPixCityLength, maxPixNameLength, type PixKeyType } from './payments.ts';

export interface PixCodeInput {
  key: string;
  /** Without one the key is taken as it was typed. */
  keyType?: PixKeyType | undefined;
  merchantName: string;
  merchantCity: string;
  /** Without one the payer types it. */
  amountCents?: number | undefined;
  /** For the payer to read. */
  description?: string | undefined;
  /** By which the receiver finds the payment again. */
  txid?: string | undefined;
}

const maxFieldLength = 99;

/** The copy-and-paste text of a static PIX code (BR Code), which QR codes carry too. */
export function buildPixPayload(input: PixCodeInput): string {
  const { key, keyType, merchantName, merchantCity, amountCents = 0, description, txid } = input;
  const account =
    field('00', 'br.gov.bcb.pix') +
    field('01', keyType ? normalizePixKey(key, keyType) : key.trim());
  const roomForMessage = Math.max(maxFieldLength - account.length - 4, 0);
  const message = plainText(description ?? '', roomForMessage);
  const reference = (txid ?? '').replace(/[^A-Za-z0-9]/g, '').slice(0, 25);

  const payload = [
    field('00', '01'),
    field('26', account + (message && field('02', message))),
    field('52', '0000'),
    field('53', '986'),
    amountCents > 0 ? field('54', (amountCents / 100).toFixed(2)) : '',
    field('58', 'BR'),
    field('59', plainText(merchantName, maxPixNameLength) || 'LOJA'),
    field('60', plainText(merchantCity, maxPixCityLength) || 'BRASIL'),
    field('62', field('05', reference || '***')),
    // The checksum covers its own heading too.
    '6304',
  ].join('');
  return payload + checksum(payload);
}

/** The key in the form in which banks know it. */
export function normalizePixKey(key: string, type: PixKeyType): string {
  const typed = key.trim();
  switch (type) {
    case 'cpf':
    case 'cnpj':
      return normalizeTaxId(typed);
    case 'phone':
      return `+${normalizeWhatsapp(typed) ?? digitsOnly(typed)}`;
    default:
      return typed.toLowerCase();
  }
}

const keyForms: Readonly<Record<PixKeyType, RegExp>> = {
  cpf: /^.{11}$/,
  cnpj: /^.{14}$/,
  email: /^(?=.{1,77}$)[^\s@]+@[^\s@]+\.[^\s@]+$/,
  phone: /^\+55\d{10,11}$/,
  random: /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/,
};

/** Whether somebody has registered the key, banks alone know. */
export function isValidPixKey(key: string, type: PixKeyType): boolean {
  const isWhole = entryOf(keyForms, type)?.test(normalizePixKey(key, type)) ?? false;
  return isWhole && ((type !== 'cpf' && type !== 'cnpj') || isValidTaxId(key));
}

/** Each field tells its length, so that readers can skip those they do not know. */
function field(id: string, value: string): string {
  if (value.length > maxFieldLength) {
    throw new Error(`Campo Pix ${id} excede ${maxFieldLength} caracteres`);
  }
  return id + String(value.length).padStart(2, '0') + value;
}

/** The few characters that every bank's app can read. */
function plainText(text: string, maxLength: number): string {
  return text
    .normalize('NFD')
    .replace(/[^A-Za-z0-9\s.,/-]/g, '')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, maxLength);
}

/** CRC-16/CCITT-FALSE, in four hexadecimal digits. */
function checksum(text: string): string {
  let crc = 0xffff;
  for (const character of text) {
    crc ^= character.charCodeAt(0) << 8;
    for (let bit = 0; bit < 8; bit++) {
      crc = crc & 0x8000 ? (crc << 1) ^ 0x1021 : crc << 1;
    }
    crc &= 0xffff;
  }
  return crc.toString(16).toUpperCase().padStart(4, '0');
}
