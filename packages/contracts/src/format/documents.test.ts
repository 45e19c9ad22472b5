import { expect, test } from 'vitest';
import {
  formatPhone,
  nationalDigits,
  normalizeWhatsapp,
  phoneLink,
  whatsappLink,
} from './contact.ts';
import { formatTaxId, formatTaxIdPartial, isValidTaxId, taxIdKind } from './documents.ts';

test.each([
  { document: '529.982.247-25', why: 'a CPF', valid: true },
  { document: '529.982.247-24', why: 'a CPF with a wrong check digit', valid: false },
  { document: '111.111.111-11', why: 'one digit repeated', valid: false },
  { document: '11.222.333/0001-81', why: 'a CNPJ', valid: true },
  { document: '11.222.333/0001-80', why: 'a CNPJ with a wrong check digit', valid: false },
  { document: '00000000000000', why: 'fourteen zeros', valid: false },
  { document: '12.ABC.345/01DE-35', why: 'a CNPJ with letters', valid: true },
  { document: '12.ABC.345/01DE-3A', why: 'letters as check digits', valid: false },
  { document: 'CNPJ: 11.222.333/0001-81', why: 'a CNPJ with its name', valid: true },
  { document: '5299822472A', why: 'a CPF with a letter', valid: false },
  { document: '1234', why: 'too short', valid: false },
])('$document ($why) is valid: $valid', ({ document, valid }) => {
  expect(isValidTaxId(document)).toBe(valid);
});

test('documents get their name, and their mask once they are complete', () => {
  const shown = (text: string) => `${taxIdKind(text)} ${formatTaxId(text)}`;
  expect(shown('52998224725')).toBe('CPF 529.982.247-25');
  expect(shown('12abc34501de35')).toBe('CNPJ 12.ABC.345/01DE-35');
  expect(shown('MEI 123')).toBe('Doc. MEI 123');
});

test.each([
  ['123', '123'],
  ['1234', '123.4'],
  ['12345678901', '123.456.789-01'],
  ['123456789012', '12.345.678/9012'],
  ['12abc3', '12.ABC.3'],
  ['12.abc.345/01de-35 9', '12.ABC.345/01DE-35'],
])('while it is typed, "%s" stands as "%s"', (typed, shown) => {
  expect(formatTaxIdPartial(typed)).toBe(shown);
});

test.each([
  { phone: '(11) 98765-4321', digits: '5511987654321' },
  { phone: '0055 11 98765-4321', digits: '5511987654321' },
  { phone: '11 3333-4444', digits: '551133334444' },
  { phone: '011 3333-4444', digits: '551133334444' },
  { phone: '351912345678', digits: null },
  { phone: '+1 212 555 0123', digits: null },
  { phone: '001 212 555 0123', digits: null },
  { phone: '0011 98765-4321', digits: '5511987654321' },
  { phone: '987654321', digits: '987654321' },
  { phone: '1234567', digits: null },
])('WhatsApp reaches "$phone" as $digits', ({ phone, digits }) => {
  expect(normalizeWhatsapp(phone)).toBe(digits);
});

test.each([
  { phone: '011 98765-4321', digits: '11987654321' },
  { phone: '+55 (011) 98765-4321', digits: '11987654321' },
  { phone: '0 15 11 98765-4321', digits: '11987654321' },
  { phone: '(55) 98765-4321', digits: '55987654321' },
  { phone: '0800 123 4567', digits: '08001234567' },
  { phone: '+55 0300 123 4567', digits: '03001234567' },
  { phone: '+1 212 555-0123', digits: '+12125550123' },
])('within the country "$phone" is $digits', ({ phone, digits }) => {
  expect(nationalDigits(phone)).toBe(digits);
});

test('phones are shown without the country code', () => {
  expect(formatPhone('5511987654321')).toBe('(11) 98765-4321');
  expect(formatPhone('123')).toBe('123');
  expect(whatsappLink('11987654321', 'Olá & até já')).toMatch(
    /\/5511987654321\?text=Ol%C3%A1%20%26%20at%C3%A9%20j%C3%A1$/,
  );
  expect(whatsappLink(null, 'Motivo: acabou.. Até...')).toMatch(/acabou\.%20At%C3%A9\.\.\.$/);
  expect(phoneLink('5511987654321')).toBe('tel:+5511987654321');
});

test('a message of many goods still opens WhatsApp, and counts those that it has no room for', () => {
  const goods = Array.from(
    { length: 60 },
    (_, index) => `• 2x Lápis de cor nº ${index + 1}: R$ 3,00`,
  );
  const after = ['', 'Total: R$ 180,00', '• Trocas em até 7 dias'];
  const link = whatsappLink('11987654321', ['Recibo', ...goods, ...after].join('\n'));
  expect(link.length).toBeLessThan(2_000);
  const lines = new URL(link).searchParams.get('text')?.split('\n') ?? [];
  const named = lines.length - 5;
  expect(named).toBeGreaterThan(20);
  expect(lines).toEqual([
    'Recibo',
    ...goods.slice(0, named),
    `• e mais ${60 - named} itens`,
    ...after,
  ]);
});

test('a phone without an area code is dialled in its town, and nobody abroad gets the message', () => {
  expect(phoneLink('987654321')).toBe('tel:987654321');
  expect(whatsappLink('987654321', 'Olá')).toMatch(/\.me\/\?text=/);
});
