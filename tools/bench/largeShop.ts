import { randomUUID } from 'node:crypto';
import { inTransaction } from '@torvi/local-api/database/database.ts';
import { fillDemoShop } from '@torvi/local-api/demo/demoShop.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { type LocalApi, startLocalApi } from '@torvi/local-api/server/localApi.ts';
import { type Certificate, hostOverHttp2 } from './webHost.ts';

const productCount = 5_000;

/** Starts a server with 5,000 products and passes its URL to `use`. Stops the server when `use` has finished. */
export async function withLargeShop<Result>(
  app: string,
  certificate: Certificate,
  use: (address: string, server: LocalApi) => Promise<Result>,
): Promise<Result> {
  const server = await startLocalApi({ data: 'memory', port: 0, app, fill: fillLargeShop });
  const host = await hostOverHttp2(server.url, certificate);
  try {
    return await use(host.url, server);
  } finally {
    host.close();
    await server.close();
  }
}

/** Fills the demo store and copies its products until there are 5,000. */
function fillLargeShop(...[db]: Parameters<typeof fillDemoShop>) {
  fillDemoShop(db);
  const [first, ...others] = products.all(db);
  if (!first) throw new Error('The demo shop has no products');
  const models = [first, ...others.filter(({ companyId }) => companyId === first.companyId)]
    // All products are sold by the piece. For goods sold by weight, the sales screen would ask for the weight first.
    .map(({ id }) => products.change(db, id, { unit: 'un' }));

  inTransaction(db, () => {
    for (let number = models.length; number < productCount; number++) {
      const model = models[number % models.length] ?? first;
      products.put(db, {
        ...model,
        id: randomUUID(),
        // "Avulso" marks products without variants, which one tap adds to the sale.
        name: `${model.variants.length > 0 ? model.name : 'Avulso'} ${number}`,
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
