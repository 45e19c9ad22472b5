import { entryOf } from '../entryOf.ts';
import { normalizeWhatsapp } from '../format/contact.ts';
import { isValidTaxId, normalizeTaxId } from '../format/documents.ts';
import { digitsOnly } from '../format/text.ts';
import { maxPixCityLength, maxPixNameLength, type PixKeyType } from './payments.ts';

export interface PixCodeInput {
  key: string;
  /** Undefined: the key is used as it was typed, without normalization. */
  keyType?: PixKeyType | undefined;
  merchantName: string;
  merchantCity: string;
  /** Undefined or 0: the payer types the amount. */
  amountCents?: number | undefined;
  /** Message that the payer sees in the bank's app. */
  description?: string | undefined;
  /** Reference by which the receiver identifies the payment. */
  txid?: string | undefined;
}

const maxFieldLength = 99;

/**
 * Builds the text of a static Pix code (BR Code), for copy and paste or for a QR code. Throws if the key is too long.
 */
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
    // The checksum also covers its own id and length, "6304".
    '6304',
  ].join('');
  return payload + checksum(payload);
}

/** Returns the key in the format in which banks store it. */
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

/** Tells whether a key has the right format and check digits. It may still not be registered at any bank. */
export function isValidPixKey(key: string, type: PixKeyType): boolean {
  const isWhole = entryOf(keyForms, type)?.test(normalizePixKey(key, type)) ?? false;
  return isWhole && ((type !== 'cpf' && type !== 'cnpj') || isValidTaxId(key));
}

/** Formats a field of the code: id, length in two digits, value. Throws if the value is longer than 99 characters. */
function field(id: string, value: string): string {
  if (value.length > maxFieldLength) {
    throw new Error(`Campo Pix ${id} excede ${maxFieldLength} caracteres`);
  }
  return id + String(value.length).padStart(2, '0') + value;
}

/** Removes accents and symbols, which some banks' apps can't read. */
function plainText(text: string, maxLength: number): string {
  return text
    .normalize('NFD')
    .replace(/[^A-Za-z0-9\s.,/-]/g, '')
    .replace(/\s+/g, ' ')
    .trim()
    .slice(0, maxLength);
}

/** Calculates the CRC-16/CCITT-FALSE checksum, as four hexadecimal digits. */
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
