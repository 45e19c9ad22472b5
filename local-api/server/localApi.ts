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
import { servePlaceholderPage } from '../catalog/customerPages.ts';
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
import { makeAllBills } from '../finance/recurrences/bills.ts';
import { intelligenceEndpoints } from '../intelligence/endpoints.ts';
import { inventoryEndpoints } from '../inventory/endpoints.ts';
import { serveImages, uploadEndpoints } from '../media/endpoints.ts';
import { notificationEndpoints } from '../notifications/endpoints.ts';
import { orderActionEndpoints } from '../orders/actionEndpoints.ts';
import { orderEndpoints } from '../orders/endpoints.ts';
import { expireUnpaid } from '../orders/status/expireUnpaid.ts';
import { checkDueGateways } from '../payments/checkDueGateways.ts';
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
import { runWithPauses } from './iterateWithPauses.ts';
import { Outbox } from './outbox.ts';
import { seenGetFinder } from './seenValues.ts';
import type { ServerContext } from './serverContext.ts';
import { serveApp, serveFiles } from './static.ts';

const hourMs = 60 * 60 * 1000;
/** Time between two checks for new online payments and expired orders. */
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
  /** Folder of the database, or `memory` to store nothing on disk. */
  data: string;
  /** Port to listen on. 0: any free port. */
  port: number;
  /** Key that encrypts stored secrets. Absent: the server creates one in a file in the data folder. */
  secretKey?: string | undefined;
  host?: string | undefined;
  /** Folder of the built app, which is served under the same origin as the API. */
  app?: string | undefined;
  /** Public origin of the app. Absent: that of this server. */
  appOrigin?: string | undefined;
  /** Other origins from which the app may send requests with its cookies (CORS). */
  otherOrigins?: string[] | undefined;
  /** Number of proxies in front of this server, which must be known to find a client's IP address. */
  proxies?: number | undefined;
  /** Whether received requests are kept, for tests. */
  keepsCalls?: boolean | undefined;
  /** Whether developers can use `control` over HTTP, for example to simulate faults. */
  withControl?: boolean | undefined;
  /** Adds demo data if the database is empty. */
  fill?: ((db: Db) => void) | undefined;
  onMail?: ((mail: Control['mails'][number]) => void) | undefined;
}

export interface LocalApi {
  url: string;
  db: Db;
  control: Control;
  /** Stops answering, as if the connection were lost, until `comeBack` is called. */
  goAway: () => Promise<void>;
  comeBack: () => Promise<void>;
  close: () => Promise<void>;
}

export async function startLocalApi(options: LocalApiOptions): Promise<LocalApi> {
  const app: App = new Hono();
  const hostname = options.host ?? '127.0.0.1';
  // The port is opened first: if another server still uses the port, this server stops before it opens the database.
  // Requests that arrive from now on wait, because the code below runs without a pause until the server is ready.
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
  const context: ServerContext = {
    db,
    control,
    audience,
    answeredRequests: new AnsweredRequests(db),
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
  addRoutes(app, context, options);
  setPublicOrigin(db, context.appOrigin);

  function everyHour() {
    const cleaned = [
      runWithPauses(db, forgetExpired(db)),
      runWithPauses(db, context.answeredRequests.forgetOld()),
      deleteDueStores(db),
    ];
    for (const each of cleaned) each.catch(console.error);

    const outbox = new Outbox();
    inTransaction(db, () => {
      makeAllBills(db);
      checkDueGateways({ db, outbox }, control.services);
    });
    context.deliver(outbox);
  }
  goOn(everyHour);
  const hourly = setInterval(() => goOn(everyHour), hourMs).unref();

  /** Books new online payments, and cancels orders that weren't paid in time. */
  function makeRound() {
    const outbox = new Outbox();
    inTransaction(db, () => {
      followPending(db, outbox);
      expireUnpaid(db, outbox);
    });
    context.deliver(outbox);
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

/** Runs a regular task. An error, for example because the disk is full, is logged and doesn't stop the server. */
function goOn(act: () => void) {
  try {
    act();
  } catch (failure) {
    console.error(failure);
  }
}

function addRoutes(app: App, context: ServerContext, options: LocalApiOptions) {
  if (options.otherOrigins?.length) {
    const exposeHeaders = ['content-disposition', serverSupportHeader];
    app.use(cors({ origin: options.otherOrigins, credentials: true, exposeHeaders }));
  }
  // Long lists are compressed for phones with slow connections.
  app.use('/api/*', compress({ threshold: 10_000 }));
  // Browsers keep no answers with customers, debts or costs, because the next user of the device could read them. The
  // counter's product list has none of these. Only this list has an ETag, and is kept.
  app.use('/api/*', async (c, next) => {
    await next();
    if (!c.res.headers.has('etag')) c.res.headers.set('cache-control', 'no-store');
  });
  // Devices request this list of thousands of products whenever the app opens, but it rarely changes. With an ETag, an
  // unchanged list isn't sent again.
  app.use('/api/products/pos', etag());
  const api = { ...context, findSeen: seenGetFinder(endpoints) };
  for (const endpoint of endpoints) {
    app.on(endpoint.method, `/api${endpoint.path}`, (c) => handle(c, endpoint, api));
  }
  if (options.withControl) app.route('/api/_control', controlRoutes(context.control));
  app.all('/api/*', (c) =>
    c.json({ error: { code: 'NOT_FOUND', message: 'Este endereço da API não existe.' } }, 404),
  );
  app.route('/cep', postalCodes);
  app.get('/media/demo/*', serveFiles(demoPictures, '/media/demo'));
  app.get('/media/*', serveImages(context.db));
  app.get(`${customerPages}/*`, servePlaceholderPage);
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
