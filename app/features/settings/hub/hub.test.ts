/*
 * Checks the logic behind the settings start page without rendering it: search and its ranking,
 * the highlighted word, the status of each group and the readiness steps. Search cases run against
 * the real list of links, so a changed title or keyword can change the expected keys. Status cases
 * build a small session with `storeWith` and compare the exact Portuguese summary. They rely on
 * the defaults that `readSettings` fills in.
 */
import {
  type Company,
  type Membership,
  permissionKeys,
  readSettings,
  type SessionRecord,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { type GroupStatus, type StoreSession, settingsGroupStatus } from './groupStatus.ts';
import { findMatch, searchSettingsLinks } from './searchSettingsLinks.ts';
import type { SettingsLinkGroup } from './settingsLinks.ts';
import { storeReadinessItems } from './storeReadiness.ts';

/**
 * Permissions are empty unless given. The role alone opens nothing: the `admin` below does not
 * find the privacy page.
 */
const member = (role: Membership['role'], permissions: Membership['permissions'] = []) => ({
  role,
  permissions,
  maxDiscountPercent: null,
});
/**
 * Holds every permission, so a link absent from an owner's result failed to match and was not
 * hidden.
 */
const owner = member('owner', [...permissionKeys]);

// The order of `found` matters, as it is the ranking. For "cep", `loja` and `frete` have it as a
// whole keyword (4 points each, kept in list order). `frete-simulador` has it too but loses half a
// point as a search-only link (3.5). `frete-regras` has it only inside "faixa de cep" (3 - 0.5 =
// 2.5). "frete pix" finds nothing because no single link matches both words. The seller's "equipe"
// matches the group title, while the page of that name needs a permission.
test.each([
  { query: 'PIX', found: ['pagamentos', 'pagamentos-online'] },
  { query: 'frete', found: ['frete', 'frete-regras', 'frete-simulador'] },
  { query: 'cep', found: ['loja', 'frete', 'frete-simulador', 'frete-regras'] },
  { query: 'funcionamento', found: ['horario'] },
  { query: 'frete pix', found: [] },
  { query: ' preço ', found: ['precos'] },
  { query: 'parâmetros de preço', found: ['precos'] },
  { query: 'equipe', found: ['seguranca'], who: member('seller') },
  { query: 'lgpd', found: ['privacidade'] },
  { query: 'lgpd', found: [], who: member('admin') },
  { query: '  ', found: [] },
])('searching "$query" finds $found', ({ query, found, who = owner }) => {
  expect(searchSettingsLinks(query, who).map((hit) => hit.link.key)).toEqual(found);
});

test('the first word that the title holds is marked as it is written there', () => {
  const marked = (title: string, query: string) => {
    const match = findMatch(title, query);
    return match && title.slice(match.start, match.end);
  };
  // "pix" is not in the title, so the next word is tried. The result is cut from the original
  // title and keeps its accent.
  expect(marked('Formação de preço', 'pix PRECO')).toBe('preço');
  // The title does contain a "g", but single letters are never marked.
  expect(marked('Geral', 'g')).toBeNull();
});

type StoredSettings = Parameters<typeof readSettings>[0];

/**
 * Builds only the fields that the tested code reads; the cast hides the rest from the compiler.
 * Code that starts to read another field gets undefined here without a type error.
 */
function storeWith(
  settings: StoredSettings,
  company: Partial<Company> = {},
  catalog: SessionRecord['catalog'] = null,
) {
  // The time zone is needed by the delivery status to find the current day. It comes first so that
  // a case can override it.
  const stored = { timezone: 'America/Sao_Paulo', ...company };
  return {
    user: { mfaEnabled: false },
    catalog,
    company: { ...stored, settings: readSettings(settings) },
  } as StoreSession;
}

const rule = (id: string, terms: object = {}) => ({ id, name: id, ...terms });
/**
 * Meets every check of the `loja` group. Cases spread it and change one field, such as a null
 * document, to see the effect of that field alone.
 */
const complete = {
  logoUrl: '/logo.png',
  zipCode: '01310100',
  street: 'Avenida Paulista',
  city: 'São Paulo',
  state: 'SP',
  document: '12345678000195',
};

// Values that a case does not set come from the defaults, such as the 80 mm paper, the 40% margin
// and the five active payment methods. The rule dates lie far in the past, so the results do not
// depend on the day the tests run.
test.each<{ group: SettingsLinkGroup['key']; store: StoreSession } & GroupStatus>([
  {
    group: 'loja',
    store: storeWith({}),
    status: 'pending',
    summary: 'Falta logo e CEP do endereço.',
  },
  {
    group: 'loja',
    store: storeWith({}, { zipCode: '01310-100' }),
    status: 'pending',
    summary: 'Falta logo e endereço completo.',
  },
  {
    group: 'loja',
    store: storeWith({}, complete),
    status: 'ok',
    summary: 'São Paulo/SP · 12.345.678/0001-95',
  },
  {
    group: 'loja',
    store: storeWith({}, { ...complete, document: null }),
    status: 'ok',
    summary: 'São Paulo/SP',
  },
  {
    group: 'vendas',
    store: storeWith({
      sales: { maxDiscountPercent: 15, commissionEnabled: true, defaultCommissionPercent: 2.5 },
    }),
    status: 'ok',
    summary: 'Desconto máximo de 15% · comissão de 2,5% · vende sem estoque',
  },
  {
    group: 'frete',
    store: storeWith({}),
    status: 'pending',
    summary: 'Só retirada. Ligue a entrega ou os Correios para vender para mais longe.',
  },
  {
    group: 'frete',
    store: storeWith({ delivery: { pickup: { enabled: false } } }),
    status: 'pending',
    summary: 'Nenhuma forma de entrega ligada.',
  },
  {
    group: 'frete',
    store: storeWith({
      delivery: {
        localDelivery: { enabled: true, feeMode: 'zones' },
        shipping: { enabled: true, feeMode: 'calculated', calculated: { services: ['pac'] } },
        rules: [
          rule('a'),
          rule('b', { startsOn: '2020-01-01' }),
          rule('c', { endsOn: '2020-01-01' }),
        ],
      },
    }),
    status: 'ok',
    summary: 'Retirada · Entrega por bairro · Correios (PAC) · 2 regras ativas',
  },
  {
    group: 'pagamentos',
    store: storeWith({ payment: { pix: { enabled: true, key: ' ' } } }),
    status: 'pending',
    summary: 'Cadastre a chave Pix ou ligue o pagamento online.',
  },
  {
    group: 'pagamentos',
    store: storeWith({ payment: { pix: { enabled: true, key: 'a@b.c' } } }),
    status: 'ok',
    summary: '5 formas ativas · Pix com QR Code',
  },
  {
    group: 'precos',
    store: storeWith({ pricing: { taxPercent: 8, cardFeePercent: 4.99, rounding: 'whole_up' } }),
    status: 'ok',
    summary: 'Margem de 40% sobre a venda · encargos de 12,99% · real acima',
  },
  {
    group: 'recibo',
    store: storeWith({ receipt: { autoPrint: true, copies: 2 } }),
    status: 'ok',
    summary: 'Papel 80 mm · imprime sozinho · 2 vias',
  },
  {
    group: 'catalogo',
    store: storeWith({}, {}, { url: 'https://loja.example/ana', isPublished: true }),
    status: 'ok',
    summary: 'No ar em loja.example/ana',
  },
])('$group: $summary', ({ group, store, status, summary }) => {
  expect(settingsGroupStatus(group, store)).toEqual({ status, summary });
});

test('a store is ready once it can be paid, found and delivered from', () => {
  const doneIn = (store: StoreSession, membership = owner) =>
    storeReadinessItems({ ...store, membership }).map((item) => [item.key, item.done]);

  // A bare store has every step open. The whole list is compared, so this also fixes which steps a
  // member without permissions gets, and their order.
  expect(doneIn(storeWith({}), member('manager'))).toEqual([
    ['pagamento', false],
    ['frete', false],
    ['logo', false],
    ['endereco', false],
  ]);
  // Online payment is enough for the payment step without a Pix key, and shipping is enough for
  // the delivery step without local delivery.
  const ready = storeWith(
    { payment: { online: { enabled: true } }, delivery: { shipping: { enabled: true } } },
    complete,
    { url: 'https://loja.example/ana', isPublished: true },
  );
  // Keeps only the open steps, so a failure names the ones that are not done.
  expect(doneIn(ready).filter(([, done]) => !done)).toEqual([]);
});
