import { readSettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { firstSteps } from './firstSteps.ts';

const nothing = { productsCount: 0, hasSales: false, catalogPublished: false };
const pix = { enabled: true, key: '' };

test.each([
  { store: 'a new store', done: [] },
  { store: 'Pix without a key', stored: { payment: { pix } }, done: [] },
  {
    store: 'Pix without a key, but online payment',
    stored: { payment: { pix, online: { enabled: true } } },
    done: ['pagamento'],
  },
  {
    store: 'a shop that sells and delivers',
    progress: { productsCount: 1, hasSales: true, catalogPublished: true },
    stored: {
      payment: { pix: { ...pix, key: 'pix@loja.example' } },
      delivery: { localDelivery: { enabled: true } },
    },
    logoUrl: '/logo.webp',
    done: ['produto', 'venda', 'catalogo', 'pagamento', 'entrega', 'logo'],
  },
])('$store has done $done', ({ progress = nothing, stored = {}, logoUrl = null, done }) => {
  const steps = firstSteps(progress, { settings: readSettings(stored), logoUrl });
  expect(steps.filter((step) => step.done).map(({ key }) => key)).toEqual(done);
});
