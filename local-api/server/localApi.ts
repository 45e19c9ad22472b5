import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { type HttpBindings, type ServerType, serve } from '@hono/node-server';
import { serverSupportHeader } from '@torvi/contracts';
import { Hono } from 'hono';
import { compress } from 'hono/compress';
import { cors } from 'hono/cors';
import { etag } from 'hono/etag';
import { accountEndpoints } from '../accounts/endpoints.ts';
import { forgetExpired } from '../accounts/forgetExpired.ts';
import { securityEndpoints } from '../accounts/securityEndpoints.ts';
import { encryptedTotpSecrets, encryptOldSecrets } from '../accounts/twoStep.ts';
import { aiEndpoints } from '../ai/endpoints.ts';
import { auditEndpoints } from '../audit/endpoints.ts';
import { customerPages, setPublicOrigin } from '../catalog/catalogUrls.ts';
import { serveCustomerPage } from '../catalog/customerPages.ts';
import { catalogEndpoints } from '../catalog/endpoints.ts';
import { couponEndpoints } from '../coupons/endpoints.ts';
import { customerAccountEndpoints } from '../customers/accountEndpoints.ts';
import { customerEndpoints } from '../customers/endpoints.ts';
import { type Db, inTransaction } from '../database/database.ts';
import { closeDatabase, openDatabase } from '../database/openDatabase.ts';
import { setUpEncryptionKey } from '../database/secrets.ts';
import { Audience } from '../events/audience.ts';
import { eventEndpoints } from '../events/endpoints.ts';
import { exportEndpoints } from '../exports/endpoints.ts';
import { feedbackEndpoints } from '../feedback/endpoints.ts';
import { financeEndpoints } from '../finance/endpoints.ts';
import { makeDueBills } from '../finance/recurrences/bills.ts';
import { intelligenceEndpoints } from '../intelligence/endpoints.ts';
import { inventoryEndpoints } from '../inventory/endpoints.ts';
import { serveImages, uploadEndpoints } from '../media/endpoints.ts';
import { notificationEndpoints } from '../notifications/endpoints.ts';
import { orderActionEndpoints } from '../orders/actionEndpoints.ts';
import { orderEndpoints } from '../orders/endpoints.ts';
import { expireUnpaid } from '../orders/status/expireUnpaid.ts';
import { checkGateways } from '../payments/checkGateways.ts';
import { paymentEndpoints } from '../payments/endpoints.ts';
import { followPending } from '../payments/followPending.ts';
import { gatewayEndpoints } from '../payments/gatewayEndpoints.ts';
import { pixEndpoints } from '../pix/endpoints.ts';
import { categoryEndpoints } from '../products/categoryEndpoints.ts';
import { productEndpoints } from '../products/endpoints.ts';
import { posEndpoints } from '../products/posEndpoints.ts';
import { stockEndpoints } from '../products/stockEndpoints.ts';
import { variationTemplateEndpoints } from '../products/variationTemplates.ts';
import { purchaseEndpoints } from '../purchases/endpoints.ts';
import { reportEndpoints } from '../reports/endpoints.ts';
import { postalCodes } from '../services/postalCodes.ts';
import { shippingEndpoints } from '../shipping/endpoints.ts';
import { deleteDueStores } from '../stores/deleteDueStores.ts';
import { storeEndpoints } from '../stores/endpoints.ts';
import { privacyEndpoints } from '../stores/privacyEndpoints.ts';
import { supplierEndpoints } from '../suppliers/endpoints.ts';
import { teamEndpoints } from '../team/endpoints.ts';
import { AnsweredRequests } from './answeredRequests.ts';
import { Control } from './control.ts';
import { controlRoutes } from './controlRoutes.ts';
import { handle } from './handle.ts';
import { Outbox } from './outbox.ts';
import type { ServerContext } from './serverContext.ts';
import { serveApp, serveFiles } from './static.ts';

const hourMs = 60 * 60 * 1000;
/** How often the house looks after what goes on by itself. */
const roundMs = 20_000;
const demoPictures = fileURLToPath(new URL('../demo/pictures', import.meta.url));

type App = Hono<{ Bindings: HttpBindings }>;

const endpoints = [
  ...accountEndpoints,
  ...securityEndpoints,
  ...aiEndpoints,
  ...auditEndpoints,
  ...categoryEndpoints,
  ...catalogEndpoints,
  ...couponEndpoints,
  ...customerAccountEndpoints,
  ...customerEndpoints,
  ...eventEndpoints,
  ...exportEndpoints,
  ...feedbackEndpoints,
  ...financeEndpoints,
  ...intelligenceEndpoints,
  ...inventoryEndpoints,
  ...notificationEndpoints,
  ...orderActionEndpoints,
  ...orderEndpoints,
  ...paymentEndpoints,
  ...gatewayEndpoints,
  ...pixEndpoints,
  ...posEndpoints,
  ...privacyEndpoints,
  ...productEndpoints,
  ...purchaseEndpoints,
  ...stockEndpoints,
  ...reportEndpoints,
  ...shippingEndpoints,
  ...storeEndpoints,
  ...supplierEndpoints,
  ...teamEndpoints,
  ...uploadEndpoints,
  ...variationTemplateEndpoints,
];

interface LocalApiOptions {
  /** A folder, or `memory` to forget everything at the end. */
  data: string;
  /** Any free one when 0. */
  port: number;
  /** Encrypts what must not be read in a copy of the records; a file in the folder has one when absent. */
  secretKey?: string | undefined;
  host?: string | undefined;
  /** The built app, served on the same origin. */
  app?: string | undefined;
  /** The public address of the app; this server's own when absent. */
  appOrigin?: string | undefined;
  /** Where else the app may be served: its pages may call with their cookies. */
  otherOrigins?: string[] | undefined;
  /** How many proxies stand before this server, to tell people behind them apart. */
  proxies?: number | undefined;
  /** Keeps what was received, for tests. */
  keepsCalls?: boolean | undefined;
  /** Lets developers ask over HTTP for faults, received calls and mails. */
  withControl?: boolean | undefined;
  /** Fills a shop that has no records yet. */
  fill?: ((db: Db) => void) | undefined;
  onMail?: ((mail: Control['mails'][number]) => void) | undefined;
}

export interface LocalApi {
  url: string;
  db: Db;
  control: Control;
  /** Stops answering, as if the connection were gone. */
  goAway: () => Promise<void>;
  comeBack: () => Promise<void>;
  close: () => Promise<void>;
}

/** The stand-in of the remote API: starts listening and resolves to its address. */
export async function startLocalApi(options: LocalApiOptions): Promise<LocalApi> {
  const app: App = new Hono();
  const hostname = options.host ?? '127.0.0.1';
  // Where another server still has the port, the shop is left to it. What is asked from here on waits until the
  // shop is ready, since nothing below gives way to it.
  let server = await listen(app, options.port, hostname);
  const { port } = server.address() as AddressInfo;
  const url = `http://localhost:${port}`;

  const db = openDatabase(options.data);
  setUpEncryptionKey(db, options.data, options.secretKey, encryptedTotpSecrets(db));
  encryptOldSecrets(db);
  options.fill?.(db);

  const audience = new Audience(db);
  const control = new Control(audience);
  const namedOrigin = options.appOrigin && new URL(options.appOrigin).origin;
  const house: ServerContext = {
    db,
    control,
    audience,
    presses: new AnsweredRequests(db),
    appOrigin: namedOrigin || url,
    namedOrigin,
    keepsCalls: options.keepsCalls ?? false,
    proxies: options.proxies ?? 0,
    deliver(outbox) {
      audience.deliver(outbox.events);
      control.mails.push(...outbox.mails);
      for (const mail of outbox.mails) options.onMail?.(mail);
    },
  };
  addRoutes(app, house, options);
  setPublicOrigin(db, house.appOrigin);

  function everyHour() {
    const outbox = new Outbox();
    inTransaction(db, () => {
      forgetExpired(db);
      makeDueBills(db);
      checkGateways({ db, outbox }, control.services);
      house.presses.forgetOld();
    });
    house.deliver(outbox);
    deleteDueStores(db).catch(console.error);
  }
  goOn(everyHour);
  const hourly = setInterval(() => goOn(everyHour), hourMs).unref();

  /** Payments that came in on the site, and orders that wait for theirs in vain. */
  function makeRound() {
    const outbox = new Outbox();
    inTransaction(db, () => {
      followPending(db, outbox);
      expireUnpaid(db, outbox);
    });
    house.deliver(outbox);
  }
  const rounds = setInterval(() => goOn(makeRound), roundMs).unref();

  return {
    url,
    db,
    control,
    goAway: () => stop(server),
    async comeBack() {
      server = await listen(app, port, hostname);
    },
    async close() {
      clearInterval(hourly);
      clearInterval(rounds);
      await stop(server);
      closeDatabase(db);
    },
  };
}

/** What fails by itself, say on a full disk, must not take the server with it. */
function goOn(act: () => void) {
  try {
    act();
  } catch (failure) {
    console.error(failure);
  }
}

function addRoutes(app: App, house: ServerContext, options: LocalApiOptions) {
  if (options.otherOrigins?.length) {
    const exposeHeaders = ['content-disposition', serverSupportHeader];
    app.use(cors({ origin: options.otherOrigins, credentials: true, exposeHeaders }));
  }
  // Phones read long lists over slow lines.
  app.use('/api/*', compress({ threshold: 10_000 }));
  // Devices ask for this list whenever the app is opened: thousands of products that have rarely changed.
  app.use('/api/products/pos', etag());
  for (const endpoint of endpoints) {
    app.on(endpoint.method, `/api${endpoint.path}`, (c) => handle(c, endpoint, house));
  }
  if (options.withControl) app.route('/api/_control', controlRoutes(house.control));
  app.all('/api/*', (c) =>
    c.json({ error: { code: 'NOT_FOUND', message: 'Este endereço da API não existe.' } }, 404),
  );
  app.route('/cep', postalCodes);
  app.get('/media/demo/*', serveFiles(demoPictures, '/media/demo'));
  app.get('/media/*', serveImages(house.db));
  app.get(`${customerPages}/*`, serveCustomerPage);
  if (options.app) app.get('*', serveApp(options.app));
}

function listen(app: App, port: number, hostname: string): Promise<ServerType> {
  return new Promise((resolve, reject) => {
    const server = serve({ fetch: app.fetch, port, hostname }, () => resolve(server));
    server.once('error', reject);
  });
}

function stop(server: ServerType): Promise<void> {
  return new Promise((resolve) => {
    server.close(() => resolve());
    if ('closeAllConnections' in server) server.closeAllConnections();
  });
}
