/*
 * Checks how raw changes of a log entry become the lines that users read. The first table runs
 * whole change sets through changeRows and writes each row as one string, so a case covers labels,
 * formatting, order and left-out rows together. The second table tests valueText alone, with one
 * field and value at a time.
 */
import { expect, test } from 'vitest';
import { type ChangeRow, changeRows } from './changeRows.ts';
import { valueText } from './valueText.ts';

/**
 * Has an id and a label: the id matches the record between the two versions of a list, while the
 * label is what the row shows.
 */
const pix = { id: 'pix', label: 'Pix', feePercent: 0 };
const boleto = { id: 'm2', label: 'Boleto' };
/**
 * An id of this form tells users nothing, so a record that has no other name is counted instead of
 * named.
 */
const bannerId = 'f4a6b47a-93d4-4c96-a3a2-5ae327dd2d2d';
/**
 * Has neither id nor name, so its joined values serve as its identity.
 */
const monday = { weekday: 1, open: '09:00', close: '18:00' };
/**
 * Nests one level more than is compared field by field, and pads the text so that the result is
 * also long enough to be cut.
 */
const deep = (colour: string) => ({ x: { y: { z: { w: colour.padEnd(120, '.') } } } });

/** Formats a row like the activity log does. */
const written = (row: ChangeRow) => {
  if (row.kind === 'note') return `${row.label}: ${row.note}`;
  // The arrays are joined by bare commas here, hence "(PDV),new.right" in the expected text.
  if (row.kind === 'permissions') return `${row.label} +${row.added} -${row.removed}`;
  const [from, to] = [valueText(row.field, row.from), valueText(row.field, row.to)];
  return `${row.label}: ${from} → ${to}`;
};

// In the list case, Pix is matched by id and compared field by field, m3 is new, and Boleto is
// missing from the new list. Kept and added records come first, removed ones last. Opening hours
// differ: changing the closing time changes the record's identity, so Tuesday shows up as one
// added and one removed record. In the deepest case, x, y and z are opened, and what z holds is
// written as JSON and cut after 120 characters: 10 up to "azul", then 110 dots.
test.each([
  {
    what: 'plain fields',
    changes: {
      priceCents: { from: 8990, to: 9990 },
      maxDiscountPercent: { from: 10, to: 12.5 },
      notes: { to: 'Ligar antes' },
      role: { from: 'seller', to: 'constructor' },
      name: { from: 'Ana', to: 'Ana' },
    },
    rows: [
      'Preço: R$ 89,90 → R$ 99,90',
      'Desconto máximo: 10% → 12,5%',
      'Observações: (vazio) → Ligar antes',
      'Papel: Vendedor → constructor',
    ],
  },
  {
    what: 'rights',
    changes: {
      permissions: { from: ['audit.view', 'a'], to: ['a', 'sales.create', 'new.right'] },
    },
    rows: ['Permissões +Registrar vendas (PDV),new.right -Ver registro de atividades'],
  },
  {
    what: 'a record within the record, also under a name that every object answers to',
    changes: {
      payment: { from: { pix: { merchantCity: 'SAO PAULO' } }, to: { pix: { constructor: 1 } } },
    },
    rows: [
      'payment › Pix › Cidade do recebedor: SAO PAULO → (vazio)',
      'payment › Pix › constructor: (vazio) → 1',
    ],
  },
  {
    what: 'a list of records',
    changes: { methods: { from: [pix, boleto], to: [{ ...pix, feePercent: 0.99 }, { id: 'm3' }] } },
    rows: [
      'Formas de pagamento › Pix › Taxa: 0% → 0,99%',
      'Formas de pagamento: Adicionado: m3',
      'Formas de pagamento: Removido: Boleto',
    ],
  },
  {
    what: 'records without a name',
    changes: {
      businessHours: {
        from: [monday, { ...monday, weekday: 2 }],
        to: [monday, { ...monday, weekday: 2, close: '19:00' }],
      },
    },
    rows: [
      'Horário de funcionamento: Adicionado: Ter · 09:00 · 19:00',
      'Horário de funcionamento: Removido: Ter · 09:00 · 18:00',
    ],
  },
  {
    what: 'records without a name that users know, and an address entered at once',
    changes: {
      payments: { from: [], to: [{ id: bannerId, label: 'Dinheiro', amountCents: 30_00 }] },
      banners: { from: [{ id: bannerId, title: null, imageUrl: '/a.png' }], to: [] },
      mediaIds: { from: [], to: [bannerId] },
      deliveryAddress: { from: null, to: { street: 'Rua B', number: '7', complement: null } },
    },
    rows: [
      'Pagamentos: Adicionado: Dinheiro · R$ 30,00',
      'Banners: Removido: 1 item',
      'Fotos: Nenhum → 1 item',
      'Endereço de entrega: (vazio) → Rua B · 7',
    ],
  },
  {
    what: 'what lies too deep to be opened',
    changes: { color: { from: deep('azul'), to: deep('rosa') } },
    rows: [`Cor › x › y › z: {"w":"azul${'.'.repeat(110)}… → {"w":"rosa${'.'.repeat(110)}…`],
  },
])('shows $what', ({ changes, rows }) => {
  // Compares the complete list, so an unexpected extra row fails too. That is how the unchanged
  // name in the first case is shown to give no row.
  expect(changeRows(changes).map(written)).toEqual(rows);
});

// Times are converted, while a plain date stays as it is, and text that merely looks like a time
// but isn't a valid one is returned unchanged. Lists are named only if every record has a name: a
// single "Saia" among three records still gives "3 itens". Numbers are rounded to three decimals.
test.each([
  { field: 'key', value: '[redacted]', text: '•••• (oculto)' },
  { field: 'paidAt', value: '2025-03-10T15:30:00.000Z', text: '10/03/2025, 11:30' },
  { field: 'dueDate', value: '2025-03-10', text: '2025-03-10' },
  { field: 'notes', value: '2025-99-99T99:99', text: '2025-99-99T99:99' },
  { field: 'items', value: [{ a: 1 }, { a: 2 }, { name: 'Saia' }], text: '3 itens' },
  { field: 'items', value: [{ label: 'Saia' }, { name: 'Blusa' }], text: 'Saia, Blusa' },
  { field: 'tags', value: ['vip', 'cash', 3], text: 'vip, Dinheiro, 3' },
  { field: 'tags', value: [], text: 'Nenhum' },
  { field: 'stock', value: 1234.5678, text: '1.234,568' },
  { field: 'marginMode', value: 'cost', text: 'Sobre o custo' },
  { field: 'segment', value: 'pet', text: 'Pet shop' },
  { field: 'services', value: ['pac', 'sedex'], text: 'PAC, SEDEX' },
])('writes $value of $field', ({ field, value, text }) => {
  // This zone is four hours behind UTC, so 15:30Z has to read 11:30.
  expect(valueText(field, value, 'America/Manaus')).toBe(text);
});
