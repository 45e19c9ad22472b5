import type {
  Coupon,
  CouponValidation,
  Customer,
  Order,
  PagedList,
  Product,
} from '@torvi/contracts';
import { expect, test } from 'vitest';
import { orders } from '../orders/orders.ts';
import { products } from '../products/products.ts';
import { testShop } from '../testing/testShop.ts';
import { coupons } from './coupons.ts';
import { migrateCouponUses } from './migrateCouponUses.ts';

const shop = testShop();

async function validate(code: string, more: object = {}): Promise<CouponValidation> {
  const call = await shop.signedIn('vendas@loja.example');
  const items = [{ productId: null, quantity: 2, unitPriceCents: 110_00 }];
  return (await call<CouponValidation>('POST /coupons/validate', { code, items, ...more })).body;
}

test('the cashier hears what a coupon gives, or why it gives nothing', async () => {
  const volte = { valid: true, code: 'VOLTE20', discountCents: 20_00, freeShipping: false };
  expect(await validate(' volte 20')).toEqual(volte);
  expect(await validate('NADA')).toEqual({ valid: false, message: 'Cupom não encontrado.' });
  expect(await validate('LEGGING15')).toEqual({
    valid: false,
    message: 'Nenhum produto do carrinho participa deste cupom.',
  });
});

test('a product of another store counts for no coupon', async () => {
  const { db } = shop.api;
  const coupon = coupons.all(db).find(({ code }) => code === 'VOLTE20');
  const foreign = products.all(db).find(({ companyId }) => companyId !== coupon?.companyId);
  coupons.change(db, coupon?.id ?? '', { scope: 'products', productIds: [foreign?.id ?? ''] });
  const items = [{ productId: foreign?.id, quantity: 9 }];
  expect(await validate('VOLTE20', { items })).toMatchObject({ valid: false });
  coupons.put(db, coupon ?? expect.fail());
});

test('a coupon for the first purchase asks who is buying', async () => {
  const call = await shop.signedIn();
  const phone = '11977776666';
  await call('POST /customers', { name: 'Nova Cliente', phone });
  const [regular] = (await call<PagedList<Customer>>('GET /customers?q=daniela')).body.items;
  expect(await validate('BEMVINDA10')).toMatchObject({ valid: false });
  expect(await validate('BEMVINDA10', { customerPhone: regular?.phone })).toEqual({
    valid: false,
    message: 'Este cupom é válido apenas na primeira compra.',
  });
  expect(await validate('BEMVINDA10', { customerPhone: phone })).toMatchObject({ valid: true });
});

test('the limit for each customer goes with the coupon, whatever its code', async () => {
  const call = await shop.signedIn();
  const customerPhone = '11966665555';
  const customer = await call<Customer>('POST /customers', { name: 'Lia', phone: customerPhone });
  const cap = (await call<Product>('POST /products', { name: 'Gorro', priceCents: 50_00 })).body;
  const once = { discountType: 'percent', discountValue: 10, maxRedemptionsPerCustomer: 1 };
  const { id } = (await call<Coupon>('POST /coupons', { ...once, code: 'UMAVEZ' })).body;
  const sale = await call<Order>('POST /orders', {
    customerId: customer.body.id,
    items: [{ productId: cap.id, quantity: 1 }],
    couponCode: 'UMAVEZ',
    payments: [{ method: 'pix', amountCents: 45_00 }],
  });
  expect(sale.body).not.toHaveProperty('couponId');

  await call(`PATCH /coupons/${id}`, { code: 'SOUMA' });
  await call('POST /coupons', { ...once, code: 'UMAVEZ' });
  expect(await validate('SOUMA', { customerPhone })).toMatchObject({ valid: false });
  expect(await validate('UMAVEZ', { customerPhone })).toMatchObject({ valid: true });

  // Simulates an older order, which has the coupon's code but not its id.
  orders.change(shop.api.db, sale.body.id, { couponId: null });
  migrateCouponUses(shop.api.db);
  expect(await validate('SOUMA', { customerPhone })).toMatchObject({ valid: false });
  expect(await validate('UMAVEZ', { customerPhone })).toMatchObject({ valid: true });
});

test('a coupon gives what it takes off the pieces that stay, until the sale is canceled', async () => {
  const call = await shop.signedIn();
  const { id: productId } = (
    await call<Product>('POST /products', { name: 'Boné', priceCents: 50_00 })
  ).body;
  const { body: ana } = await call<Customer>('POST /customers', { name: 'Ana' });
  const code = 'DEZ';
  await call('POST /coupons', { code, discountType: 'percent', discountValue: 10 });
  const given = async () => {
    const coupon = (await call<Coupon[]>('GET /coupons')).body.find((each) => each.code === code);
    return [coupon?.redemptionsCount, coupon?.totalDiscountCents];
  };
  const take = async (more: object) => {
    const sale = { items: [{ productId, quantity: 4 }], customerId: ana.id, couponCode: code };
    return (await call<Order>('POST /orders', { ...sale, ...more })).body;
  };
  const pix = (amountCents: number) => [{ method: 'pix', amountCents }];
  const piecesOf = ({ items }: Order, quantity: number) => [
    { orderItemId: items[0]?.id, quantity },
  ];

  const sold = await take({ payments: pix(180_00) });
  expect(await given()).toEqual([1, 20_00]);
  await call(`POST /orders/${sold.id}/returns`, { items: piecesOf(sold, 1), refund: 'cash' });
  expect(await given()).toEqual([1, 15_00]);

  const lent = await take({ conditional: {} });
  expect(await given()).toEqual([2, 35_00]);
  const close = { returned: piecesOf(lent, 3), payments: pix(45_00) };
  await call(`POST /orders/${lent.id}/conditional/close`, close);
  expect(await given()).toEqual([2, 20_00]);

  await call(`POST /orders/${lent.id}/cancel`);
  expect(await given()).toEqual([1, 15_00]);
  await call(`POST /orders/${sold.id}/cancel`);
  expect(await given()).toEqual([0, 0]);
});

test('a coupon is written, switched and deleted, and its code stands for one only', async () => {
  const call = await shop.signedIn();
  const sent = { code: 'flor10', discountType: 'percent', discountValue: 10 };
  const { status, body: coupon } = await call<Coupon>('POST /coupons', sent);
  expect([status, coupon.code, coupon.status]).toEqual([200, 'FLOR10', 'active']);
  expect((await call<Coupon[]>('GET /coupons')).body[0]).toEqual(coupon);
  expect((await call('POST /coupons', sent)).body.error.code).toBe('CONFLICT');

  const off = (await call<Coupon>(`PATCH /coupons/${coupon.id}`, { isActive: false })).body;
  expect(off).toEqual({ ...coupon, isActive: false, status: 'inactive' });
  const wrong = await call(`PATCH /coupons/${coupon.id}`, { discountValue: 200 });
  expect(wrong.body.error.details?.fields).toEqual({ discountValue: 'Percentual entre 1 e 100' });

  await call(`DELETE /coupons/${coupon.id}`);
  expect((await call(`PATCH /coupons/${coupon.id}`, { isActive: true })).status).toBe(404);
  expect((await call('POST /coupons', sent)).status).toBe(200);
});

test('a sale that waited finds the coupon as it was', async () => {
  const call = await shop.signedIn();
  const cap = (await call<Product>('POST /products', { name: 'Viseira', priceCents: 100_00 })).body;
  const sent = { code: 'ANTIGO10', discountType: 'percent', discountValue: 10 };
  const { id } = (await call<Coupon>('POST /coupons', sent)).body;
  const createdOfflineAt = new Date().toISOString();
  await call(`PATCH /coupons/${id}`, { code: 'NOVO10' });

  const order = {
    clientRequestId: crypto.randomUUID(),
    createdOfflineAt,
    items: [{ productId: cap.id, quantity: 1, unitPriceCents: 100_00 }],
    couponCode: 'ANTIGO10',
    payments: [{ method: 'cash', amountCents: 90_00 }],
  };
  await call('POST /orders/sync', { orders: [order] });
  const [renamed] = (await call<Coupon[]>('GET /coupons')).body;
  expect(renamed).toMatchObject({ id, redemptionsCount: 1, totalDiscountCents: 10_00 });
});
