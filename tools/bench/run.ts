import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { fillDemoShop } from '@torvi/local-api/demo/demoShop.ts';
import { startLocalApi } from '@torvi/local-api/server/localApi.ts';
import { build } from 'vite';
import { packedFiles } from '../packedFilesPlugin.ts';
import { print } from './figures.ts';
import { benchManySellers } from './manySellers.ts';
import { benchNavigation } from './navigation.ts';
import { benchProductSearch } from './productSearch.ts';
import { benchPurchase } from './purchase.ts';
import { benchSelling } from './selling.ts';
import { benchSignIn } from './signIn.ts';
import { benchSpreadsheet } from './spreadsheet.ts';
import { benchStatement } from './statement.ts';
import { benchStockCount } from './stockCount.ts';
import { benchVariantGrid } from './variantGrid.ts';
import { hostOverHttp2, makeCertificate } from './webHost.ts';

/*
  Measures the server's response times and the app's speed, and prints the results. The browser runs with a processor
  slowed down 4 times and a slow connection.
*/
const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const folder = mkdtempSync(join(tmpdir(), 'torvi-bench-'));
const yardstickFolder = join(folder, 'yardstick');
const setup = { folder, certificate: makeCertificate(folder) };

print(await benchManySellers(folder));
print(benchStatement());

await build({ configFile: here('../../vite.config.ts'), logLevel: 'warn' });
await build({
  configFile: false,
  root: here('yardstick'),
  logLevel: 'warn',
  plugins: [packedFiles()],
  build: { outDir: yardstickFolder, emptyOutDir: true },
});

const servers = await Promise.all(
  [here('../../dist'), yardstickFolder].map((app) =>
    startLocalApi({ data: 'memory', port: 0, app, fill: fillDemoShop }),
  ),
);
const hosts = await Promise.all(
  servers.map((server) => hostOverHttp2(server.url, setup.certificate)),
);
const [app, yardstick] = hosts.map((host) => host.url);

try {
  if (!app || !yardstick) throw new Error('The servers did not start');
  print(await benchSignIn(app, yardstick, setup));
  print(await benchNavigation(app, setup));
  print(await benchProductSearch(app, setup));
  print(await benchVariantGrid(app, setup));
  print(await benchPurchase(app, setup));
  print(await benchStockCount(here('../../dist'), setup));
  print(await benchSpreadsheet(app, setup));
  print(await benchSelling(here('../../dist'), yardstick, setup));
} finally {
  for (const host of hosts) host.close();
  await Promise.all(servers.map((server) => server.close()));
  rmSync(folder, { recursive: true, force: true });
}
process.exit();
