/*
 * Checks the payment settings' plain functions without rendering anything: the summary line, the
 * preparation of a new method for saving, the Pix form's errors and the conversion of names for
 * Pix. Each group is a table of cases run through one assertion, with fixtures spread and partly
 * overridden.
 */
import { defaultPaymentMethods, type PaymentMethod, type PixSettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { methodSummary } from './methodSummary.ts';
import { blankMethod, finishedMethod } from './methods.ts';
import { pixFaults, toPixText } from './pixKey.ts';

/**
 * Taken by position, with the second default skipped. Reordering `defaultPaymentMethods` would
 * hand the wrong methods to the cases below.
 */
const [cash, , debit, credit] = defaultPaymentMethods as [
  PaymentMethod,
  PaymentMethod,
  PaymentMethod,
  PaymentMethod,
];
/**
 * Two days covers the plural "dias", since the default debit method only reaches "1 dia". The
 * cases below set `feePercent` to test a fixed fee with and without a percentage.
 */
const twoDays = { ...debit, daysToReceive: 2, feeFixedCents: 50 };

test.each([
  { method: cash, text: 'Sem taxa · recebe na hora' },
  { method: debit, text: 'Taxa 1,99% · recebe em 1 dia' },
  { method: credit, text: 'Taxa 4,99% · até 12x · recebe em 30 dias' },
  { method: { ...credit, maxInstallments: 1 }, text: 'Taxa 4,99% · recebe em 30 dias' },
  { method: { ...twoDays, feePercent: 3.5 }, text: 'Taxa 3,5% + R$ 0,50 · recebe em 2 dias' },
  { method: { ...twoDays, feePercent: 0 }, text: 'Taxa R$ 0,50 · recebe em 2 dias' },
  { method: cash, account: 'Gaveta', text: 'Sem taxa · recebe na hora · cai em Gaveta' },
])('$text', ({ method, account, text }) => {
  expect(methodSummary(method, account)).toBe(text);
});

// The pattern's last four characters vary, so only their form is checked.
// "maquininha-do-balcao-dos" is exactly 24 characters long, the limit that `finishedMethod`
// passes, which is why "fundos" is missing. A label without usable characters falls back to
// "forma".
test.each([
  { label: ' Maquininha Azul ', id: /^maquininha-azul-[0-9a-z]{4}$/ },
  { label: 'Maquininha do balcão dos fundos', id: /^maquininha-do-balcao-dos-[0-9a-z]{4}$/ },
  { label: '***', id: /^forma-[0-9a-z]{4}$/ },
])('a new method called "$label" has an id that can be read', ({ label, id }) => {
  const method = finishedMethod({
    ...blankMethod,
    label,
    type: 'debit_card',
    maxInstallments: 6,
  });
  // The six instalments typed above must become 1, because the type is debit card.
  expect(method).toMatchObject({ label: label.trim(), maxInstallments: 1 });
  expect(method.id).toMatch(id);
});

const pix: PixSettings = {
  enabled: true,
  keyType: 'phone',
  key: '11988887777',
  merchantName: 'LOJA',
  merchantCity: 'SANTOS',
};
const empty = { key: '', merchantName: '', merchantCity: '' };
/**
 * Expected with Pix on and off alike, whereas missing fields count only while it is on.
 */
const wrongKey = { key: 'Chave inválida para o tipo Celular.' };

test.each([
  { settings: 'a whole key', change: {}, faults: {} },
  {
    settings: 'nothing at all',
    change: empty,
    faults: {
      key: 'Informe a chave Pix.',
      merchantName: 'Informe o nome de quem recebe.',
      merchantCity: 'Informe a cidade.',
    },
  },
  { settings: 'nothing, switched off', change: { ...empty, enabled: false }, faults: {} },
  { settings: 'half a key', change: { key: '1198' }, faults: wrongKey },
  {
    settings: 'half a key, switched off',
    change: { key: '1198', enabled: false },
    faults: wrongKey,
  },
])('Pix with $settings', ({ change, faults }) => {
  expect(pixFaults({ ...pix, ...change })).toEqual(faults);
});

// Removing "&" leaves both spaces around it. The second name is cut after exactly 25 characters;
// the third is cut right after a space, which is then trimmed, leaving 24.
test.each([
  { name: 'Açaí & Cia', capitals: 'ACAI  CIA' },
  { name: 'Ateliê da Maria das Graças Souza', capitals: 'ATELIE DA MARIA DAS GRACA' },
  { name: 'Papelaria Central do Sul e Norte', capitals: 'PAPELARIA CENTRAL DO SUL' },
  { name: null, capitals: '' },
])('$name as banks print it', ({ name, capitals }) => {
  expect(toPixText(name, 25)).toBe(capitals);
});
