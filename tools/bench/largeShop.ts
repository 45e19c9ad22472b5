import { randomUUID } from 'node:crypto';
import { inTransaction } from '@torvi/local-api/database/database.ts';
import { fillDemoShop } from '@torvi/local-api/demo/demoShop.ts';
import { products } from '@torvi/local-api/products/products.ts';
import { type LocalApi, startLocalApi } from '@torvi/local-api/server/localApi.ts';
import { type Certificate, hostOverHttp2 } from './webHost.ts';

const productCount = 5_000;

/** Serves the app for such a shop, as long as `use` takes. */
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

/** The demo shop with copies of its products until there are as many as in a large shop. */
function fillLargeShop(...[db]: Parameters<typeof fillDemoShop>) {
  fillDemoShop(db);
  const [first, ...others] = products.all(db);
  if (!first) throw new Error('The demo shop has no products');
  const models = [first, ...others.filter(({ companyId }) => companyId === first.companyId)]
    // Of what is weighed, the counter asks how much.
    .map(({ id }) => products.change(db, id, { unit: 'un' }));

  inTransaction(db, () => {
    for (let number = models.length; number < productCount; number++) {
      const model = models[number % models.length] ?? first;
      products.put(db, {
        ...model,
        id: randomUUID(),
        // What comes in no sizes is sold at one tap.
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
