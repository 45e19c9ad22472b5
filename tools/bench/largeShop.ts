import { randomUUID } from 'node:crypto';
import { inTransaction } from '@torvi/local-api/database/database.ts';
import { fillDemoShop } from '@torvi/local-api/demo/demoShop.ts';
import { products } from '@torvi/local-api/products/products.ts';

const productCount = 5_000;

/** The demo shop with copies of its products until there are as many as in a large shop. */
export function fillLargeShop(...[db]: Parameters<typeof fillDemoShop>) {
  fillDemoShop(db);
  const [first, ...others] = products.all(db);
  if (!first) throw new Error('The demo shop has no products');
  const models = [first, ...others.filter(({ companyId }) => companyId === first.companyId)];

  inTransaction(db, () => {
    for (let number = models.length; number < productCount; number++) {
      const model = models[number % models.length] ?? first;
      products.put(db, {
        ...model,
        id: randomUUID(),
        name: `${model.name} ${number}`,
        code: `X${number}`,
        barcode: String(7_890_000_000_000 + number),
        variants: model.variants.map((variant, index) => ({
          ...variant,
          id: randomUUID(),
          sku: `X${number}-${index}`,
          barcode: null,
        })),
      });
    }
  });
}
