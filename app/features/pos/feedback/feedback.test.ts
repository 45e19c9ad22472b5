// @vitest-environment happy-dom
import { connectToastOutlet, type ToastRequest } from '@torvi/ui';
import { beforeEach, expect, test } from 'vitest';
import { useCartStore } from '../cart/useCartStore.ts';
import { legging } from '../testing/counter.ts';
import { isFractionalLine } from './isFractionalLine.ts';
import { launchFlight } from './launchFlight.ts';
import { removeLineWithUndo } from './removeLineWithUndo.ts';
import { stockShortfallText } from './stockShortfall.ts';
import { useFlightStore } from './useFlightStore.ts';
import { warnStockShortfall } from './warnStockShortfall.ts';

let toasts: ToastRequest[];
const cart = () => useCartStore.getState();

beforeEach(() => {
  toasts = [];
  connectToastOutlet({
    show: (toast) => toasts.push(toast),
    dismiss(dismissed) {
      toasts = toasts.filter(({ id }) => id !== dismissed);
    },
  });
  cart().clear();
});

const inTwoSizes = {
  ...legging,
  variants: [{ id: 'm', name: 'Preta / M', sku: null, barcode: null, priceCents: null, stock: 1 }],
};

test('undoing the removal of the only line brings back the sale that it ended', () => {
  const { key } = cart().addProduct(inTwoSizes, 'm', 2);
  cart().setDiscount({ type: 'percent', value: 10 });
  cart().setCoupon('VOLTA', 5_00);
  const before = cart();

  removeLineWithUndo(key);
  removeLineWithUndo(key);
  expect(cart()).toMatchObject({ lines: [], discount: null, couponCode: null });
  expect(toasts).toMatchObject([
    { title: 'Item removido', description: '2x Legging (Preta · M)', duration: 5_000 },
  ]);

  toasts[0]?.action?.onClick();
  const { lines, discount, couponCode, couponDiscountCents } = before;
  expect(cart()).toMatchObject({ lines, discount, couponCode, couponDiscountCents });
});

test('whoever swaps the only item learns that the delivery is gone', () => {
  const [first, second] = [cart().addProduct(legging), cart().addProduct(inTwoSizes, 'm')];
  cart().setDelivery('delivery', 8_00);
  removeLineWithUndo(first.key);
  expect(toasts).toHaveLength(1);
  removeLineWithUndo(second.key);
  expect(cart().deliveryType).toBe('none');
  expect(toasts.at(-1)?.title).toBe('A entrega foi removida com o último item.');
});

test('the warning of lost payments and a lost delivery goes when both are back', () => {
  const { key } = cart().addProduct(legging);
  cart().setDelivery('delivery', 8_00);
  useCartStore.setState({
    payments: [{ method: 'pix', label: 'Pix', amountCents: 50_00 }],
  });
  const titles = () => toasts.map(({ title }) => title);
  const undo = () => toasts.find(({ action }) => action)?.action?.onClick();
  const lost = ['A venda ficou sem os R$\u00a050,00 já pagos e sem a entrega.'];

  removeLineWithUndo(key);
  expect(titles()).toEqual(lost);
  undo();
  expect(cart().payments).toHaveLength(1);
  expect(titles()).toEqual([]);

  // Another item is added before the undo, so the old payments and delivery aren't restored.
  removeLineWithUndo(key);
  cart().addProduct(inTwoSizes, 'm');
  undo();
  expect(cart().payments).toEqual([]);
  expect(titles()).toEqual(lost);
});

test('a product that was added again meanwhile stays as it is', () => {
  removeLineWithUndo(cart().addProduct(legging, null, 3).key);
  const { key } = cart().addProduct(legging);
  toasts[0]?.action?.onClick();
  expect(cart().lines).toMatchObject([{ key, quantity: 1 }]);
});

test.each([
  { what: 'enough', stock: 5, title: undefined },
  { what: 'nobody counts it', stock: null, title: undefined },
  { what: 'too little', stock: 3, title: 'Estoque de "Legging": 3.' },
  { what: 'less than nothing', stock: -2, title: 'Estoque de "Legging": 0.' },
])('five of a product: $what', ({ stock, title }) => {
  const line = { ...cart().addProduct(legging, null, 5), stock };
  expect(stockShortfallText([line]) !== undefined).toBe(title !== undefined);
  warnStockShortfall(line, true);
  warnStockShortfall(line, false);
  const warning = { id: 'pdv-estoque', title };
  expect(toasts).toMatchObject(
    title
      ? [
          { ...warning, description: 'A venda pode ser feita. O estoque fica negativo.' },
          { ...warning, description: 'Ajuste a quantidade para concluir.' },
        ]
      : [],
  );
});

test('all that a long sale lacks is told at once', () => {
  const line = cart().addProduct(legging, null, 5);
  const short = [
    { ...line, name: 'Cola', stock: 0 },
    { ...line, stock: 5 },
    { ...line, name: 'Lápis', stock: 3 },
  ];
  expect(stockShortfallText(short)).toBe(
    '“Cola” está sem estoque. Só há 3 de “Lápis” no estoque. Ajuste a quantidade antes de receber.',
  );
});

test('the cart bumps at every product, and four pictures at most are in the air', async () => {
  const tile = document.body.appendChild(document.createElement('button'));
  const picture = tile.appendChild(document.createElement('img'));
  picture.getBoundingClientRect = () => new DOMRect(100, 200, 60, 60);
  const { setTarget, done } = useFlightStore.getState();
  const flights = () => useFlightStore.getState().flights;
  const add = () => launchFlight(tile, null, 'Legging');

  await add();
  expect(flights()).toEqual([]);

  setTarget(document.body);
  await Promise.all([launchFlight(null, null, 'Bipada'), add(), add(), add(), add(), add()]);
  expect(flights()).toHaveLength(4);
  expect(flights()[0]).toMatchObject({ from: { x: 130, y: 230 } });
  expect(useFlightStore.getState().pulse).toBe(7);

  done(flights()[0]?.id ?? 0);
  await add();
  expect(new Set(flights().map(({ id }) => id)).size).toBe(4);
});

test.each([
  { quantity: 1.5, unit: 'un', isFractional: true },
  { quantity: 1, unit: 'kg', isFractional: true },
  { quantity: 2, unit: 'cx', isFractional: false },
])('$quantity $unit', ({ isFractional, ...line }) => {
  expect(isFractionalLine(line)).toBe(isFractional);
});
