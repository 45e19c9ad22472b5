/*
 * Checks the text of static Pix codes and the handling of keys. Most tests change one part of a
 * shared valid input, build the code and split it into fields again, so that they can look at
 * single fields. One test compares a complete code instead, which also covers the order of the
 * fields and the checksum.
 */
import { expect, test } from 'vitest';
import { buildPixPayload, isValidPixKey, normalizePixKey, type PixCodeInput } from './pixCode.ts';

const shop: PixCodeInput = {
  key: '123e4567-e12b-12d1-a456-426655440000',
  keyType: 'random',
  merchantName: 'Fulano de Tal',
  merchantCity: 'BRASILIA',
};

/** Splits a code into its fields. Each has a two-digit id, a two-digit length and a value. */
function fieldsOf(payload: string): Record<string, string> {
  // For `000201`, the id is `00`, the length 2 and the value `01`, and the next field starts at 6.
  // The values of fields 26 and 62 consist of fields themselves, so they can be split by another
  // call.
  const fields: Record<string, string> = {};
  // The step is left out here because it depends on the length read from each field.
  for (let at = 0; at < payload.length; ) {
    const start = at + 4;
    const end = start + Number(payload.slice(at + 2, start));
    fields[payload.slice(at, at + 2)] = payload.slice(start, end);
    at = end;
  }
  return fields;
}

test("without an amount, the code is the one in the central bank's manual", () => {
  expect(buildPixPayload({ ...shop, amountCents: 0 })).toBe(
    '00020126580014br.gov.bcb.pix0136123e4567-e12b-12d1-a456-4266554400005204000053039865802BR5913Fulano de Tal6008BRASILIA62070503***63041D3D',
  );
});

// Only the listed fields are compared. The symbols leave an empty name, so `LOJA` takes its place,
// and the city is cut to 15 characters after its accents are gone. In field 62, `0507` is the id
// and length of the nested reference, which lost its hyphen.
test.each([
  { what: 'an amount', input: { amountCents: 12_50 }, fields: { 54: '12.50' } },
  { what: 'a single cent', input: { amountCents: 1 }, fields: { 54: '0.01' } },
  {
    what: 'a shop of symbols in a city with accents',
    input: { merchantName: '★ ♥', merchantCity: 'São José dos Pinhais' },
    fields: { 59: 'LOJA', 60: 'Sao Jose dos Pi' },
  },
  { what: 'a marked payment', input: { txid: 'VENDA-12' }, fields: { 62: '0507VENDA12' } },
])('$what', ({ input, fields }) => {
  expect(fieldsOf(buildPixPayload({ ...shop, ...input }))).toMatchObject(fields);
});

// The Pix identifier takes 18 characters and the key 40, each with its id and length. That leaves
// 99 - 58 - 4 = 37 for the message, so the field is filled exactly.
test('a description takes the room that the key leaves, and no more', () => {
  const account = fieldsOf(buildPixPayload({ ...shop, description: 'Pedido nº 12 '.repeat(9) }))[
    '26'
  ];
  expect(account).toHaveLength(99);
  expect(fieldsOf(account ?? '')['02']).toMatch(/^Pedido n 12 /);
  // A key of 78 characters makes 18 + 82 = 100, one too many even without a message.
  expect(() => buildPixPayload({ ...shop, key: 'x'.repeat(78) })).toThrow(
    'Campo Pix 26 excede 99 caracteres',
  );
});

// Some keys are normalized and still invalid: a phone number needs +55 and an area code, and a CPF
// is too short for a CNPJ. The last two CNPJs differ in one letter, so the check digits fit only
// the first.
test.each([
  { type: 'phone', typed: '(11) 98765-4321', key: '+5511987654321', valid: true },
  { type: 'phone', typed: '+55 11 98765-4321', key: '+5511987654321', valid: true },
  { type: 'phone', typed: '98765-4321', key: '+987654321', valid: false },
  { type: 'phone', typed: '+1 212 555 0123', key: '+12125550123', valid: false },
  { type: 'email', typed: ' Loja@Exemplo.com ', key: 'loja@exemplo.com', valid: true },
  { type: 'email', typed: 'loja@exemplo', key: 'loja@exemplo', valid: false },
  { type: 'email', typed: `${'a'.repeat(70)}@loja.com`, key: undefined, valid: false },
  { type: 'cpf', typed: '529.982.247-25', key: '52998224725', valid: true },
  { type: 'cnpj', typed: '529.982.247-25', key: '52998224725', valid: false },
  { type: 'cnpj', typed: '12.abc.345/01de-35', key: '12ABC34501DE35', valid: true },
  { type: 'cnpj', typed: '12.ABC.345/01DF-35', key: '12ABC34501DF35', valid: false },
  { type: 'random', typed: shop.key.toUpperCase(), key: shop.key, valid: true },
] as const)('$typed as $type', ({ type, typed, key, valid }) => {
  expect(isValidPixKey(typed, type)).toBe(valid);
  // The overlong email address has no expected key, since only its refusal matters.
  if (key !== undefined) expect(normalizePixKey(typed, type)).toBe(key);
});
