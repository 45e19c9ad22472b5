import { setTimeout as sleep } from 'node:timers/promises';
import {
  type ApiErrorEnvelope,
  type ClientType,
  check,
  clientTypes,
  idempotencyKeyHeader,
  madeAgoHeader,
  type Schema,
  seenHeader,
  serverSupportHeader,
  storeHeader,
} from '@torvi/contracts';
import { deleteCookie, getCookie, setCookie } from 'hono/cookie';
import { rememberedMs } from '../accounts/knownDevices.ts';
import type { Client } from '../accounts/sessions.ts';
import { demandAllowedForSupport } from '../accounts/supportLimits.ts';
import { logged } from '../audit/logRequest.ts';
import { isDiskFull } from '../database/database.ts';
import { hashOf, type RetriedRequest } from './answeredRequests.ts';
import { Call } from './call.ts';
import type { Fault } from './control.ts';
import type { Endpoint } from './endpoint.ts';
import { inLimitedTransaction, tooLong } from './inLimitedTransaction.ts';
import { Outbox } from './outbox.ts';
import { readInTurn } from './readInTurn.ts';
import { Refusal, refuse } from './refusal.ts';
import { Reply } from './reply.ts';
import {
  type SeenGet,
  type seenGetFinder,
  separateSeenValues,
  unlessChangedMeanwhile,
} from './seenValues.ts';
import type { ApiContext, ServerContext } from './serverContext.ts';

const cookieName = 'torvi_session';
const deviceCookie = 'torvi_device';
const supportedHeaders = [idempotencyKeyHeader, storeHeader, seenHeader, madeAgoHeader].join(', ');

interface Api extends ServerContext {
  findSeen: ReturnType<typeof seenGetFinder>;
}

/** Answers a request: checks it, carries it out in a transaction, and responds in JSON. */
export async function handle(c: ApiContext, endpoint: Endpoint, context: Api): Promise<Response> {
  const path = c.req.path.replace(/^\/api/, '');
  const fault = context.control.faultFor(endpoint.method, path);
  if (fault?.delayMs) await sleep(fault.delayMs);
  await fault?.until;
  if (fault?.kind === 'disconnect') return disconnect(c);
  if (fault?.kind === 'refuse') return playedFailure(fault);

  const reply =
    fault?.kind === 'fail'
      ? failed(c, 'As it was asked')
      : await answerOf(c, endpoint, context).catch((failure: unknown) => failed(c, failure));
  if (fault?.kind !== 'disconnect-after' && fault?.kind !== 'lose') {
    reply.headers.set(serverSupportHeader, supportedHeaders);
    return reply;
  }
  // Cancels the response, because nobody will read it. An event stream would otherwise never end.
  await reply.body?.cancel();
  return fault.kind === 'lose' ? playedFailure(fault) : disconnect(c);
}

async function answerOf(c: ApiContext, endpoint: Endpoint, context: Api): Promise<Response> {
  const { read } = endpoint;
  const { answeredRequests } = context;
  demandOurs(c);
  demandModestSize(c, endpoint);
  const idempotencyKey = idempotencyKeyOf(c);
  // Permissions are checked before the body is read. They aren't checked again for a repeated request, except for
  // uploads: if the first attempt has signed the user out, the check would fail.
  if (!idempotencyKey || !answeredRequests.find(idempotencyKey)) openCall(c, endpoint, context);
  const body = await (read
    ? readInTurn(openCall(c, endpoint, context).storeId, () => read(c))
    : readJson(c));
  if (!idempotencyKey) return answerAnew(c, endpoint, context, { body });

  // The request joins the queue only when its whole body has arrived. Otherwise, an incomplete request from a broken
  // connection would block its own repetition.
  const words = await wordsOf(c, endpoint);
  return answeredRequests.oneAtATime(idempotencyKey, async () => {
    const known = answeredRequests.find(idempotencyKey);
    if (!known) {
      const keyedRequest = { id: idempotencyKey, words, isSecret: secret.test(endpoint.path) };
      return answerAnew(c, endpoint, context, { body, keyedRequest });
    }
    if (known.words === words) return replyWith(c, context, known);
    throw refuse.conflict(
      'Não foi possível concluir: os dados mudaram desde a primeira tentativa. Atualize a página e tente de novo.',
    );
  });
}

interface Sent {
  body: unknown;
  keyedRequest?: RetriedRequest | undefined;
}

async function answerAnew(
  c: ApiContext,
  endpoint: Endpoint,
  context: Api,
  { body: sent, keyedRequest }: Sent,
): Promise<Response> {
  const { read, prepare } = endpoint;
  const { body, seen } = separateSeenValues(sent, c.req.header(seenHeader));
  if (context.keepsCalls) {
    const path = c.req.path.replace(/^\/api/, '');
    context.control.record({
      method: endpoint.method,
      path,
      query: c.req.query(),
      body: read ? undefined : body,
    });
  }
  const outbox = new Outbox();
  // Read now, because the request may have to wait before it is carried out.
  const madeAt = madeAtOf(c);
  let prepared: unknown;
  if (prepare) {
    const call = openCall(c, endpoint, context, outbox);
    readInput(call, c, endpoint, body);
    prepared = await prepare(call);
  }

  const answerNow = () => {
    const call = openCall(c, endpoint, context, outbox, { madeAt });
    readInput(call, c, endpoint, body);
    const companyId = call.isSignedIn ? call.companyId : null;
    const act = () => endpoint.answer(call, prepared);
    // What `prepare` has done can't be undone, so it is too late to refuse the request.
    const screen = seen &&
      !prepare && {
        seen,
        gets: context.findSeen(seen),
        read: (get: SeenGet) => readAgain(c, context, get),
      };
    return {
      call,
      answer: context.answeredRequests.answer(keyedRequest && { ...keyedRequest, companyId }, () =>
        logged(call, endpoint, () =>
          screen ? unlessChangedMeanwhile(call.db, screen, act) : act(),
        ),
      ),
    };
  };
  const { db } = context;
  const sender = { db, client: clientOf(c, context), signal: c.req.raw.signal, outbox };
  const { call, answer } = await inLimitedTransaction(sender, answerNow).catch((failure) => {
    // Otherwise, a device that got no answer in time would repeat the request, and make the server compute for 10 seconds
    // again.
    if (keyedRequest && failure === tooLong) {
      context.answeredRequests.keepInMemory(keyedRequest, { answer: failure });
    }
    throw failure;
  });

  const { newToken } = call;
  if (keyedRequest?.isSecret)
    context.answeredRequests.keepInMemory(keyedRequest, { answer, newToken });
  context.deliver(outbox);
  writeCookie(c, context, deviceCookie, call.newDevice);
  return replyWith(c, context, { answer, newToken });
}

/** Returns what the user would get now from a GET request. */
function readAgain(c: ApiContext, context: Api, { endpoint, params, query }: SeenGet): unknown {
  const call = openCall(c, endpoint, context, new Outbox(), { params });
  call.query = checkedInput(endpoint.query, query);
  return endpoint.answer(call, undefined);
}

interface Outcome {
  answer?: unknown;
  newToken?: string | null | undefined;
}

function replyWith(c: ApiContext, context: ServerContext, { answer, newToken }: Outcome): Response {
  // Refusal that was kept for repeated requests.
  if (answer === tooLong) throw answer;
  if (clientOf(c, context).type !== 'mobile') writeCookie(c, context, cookieName, newToken);
  if (answer instanceof Reply) return answer.make(c, context);
  return answer === undefined ? c.body(null, 204) : c.json(answer as object);
}

/**
 * Endpoints whose requests or responses contain secrets, for example for signing in, for invitations or for payment
 * accounts.
 */
const secret = /^\/(auth|events|team\/invites|company\/deletion|payments\/gateways)(\/|$)/;

function idempotencyKeyOf(c: ApiContext): string | undefined {
  if (c.req.method === 'GET') return undefined;
  const key = c.req.header(idempotencyKeyHeader);
  return key ? hashOf([c.req.method, c.req.url, key].join(' ')) : undefined;
}

/** Returns a hash of the body. Empty for uploads, because browsers encode the same file differently each time. */
async function wordsOf(c: ApiContext, { read }: Endpoint): Promise<string> {
  return read ? '' : hashOf(await c.req.text());
}

/** Refuses requests from other sites. These can make a browser send its cookies, but not this header. */
function demandOurs(c: ApiContext) {
  if (c.req.method === 'GET' || c.req.header('x-requested-with') === 'fetch') return;
  throw new Refusal(403, 'FORBIDDEN', 'Esta solicitação não veio do aplicativo.');
}

/**
 * Maximum size of a body in bytes. JSON has lower limits than files, because other requests wait while it is parsed.
 */
const largestBody = { ofAnyone: 64 * 1024, ofUsers: 4 * 1024 * 1024, file: 16 * 1024 * 1024 };

function demandModestSize(c: ApiContext, { access, read }: Endpoint) {
  const isUnknown = c.req.header('transfer-encoding') !== undefined;
  const size = isUnknown ? Number.POSITIVE_INFINITY : Number(c.req.header('content-length') ?? 0);
  const isFile = read && c.req.header('content-type')?.startsWith('multipart/');
  const kind = access === 'anyone' ? 'ofAnyone' : isFile ? 'file' : 'ofUsers';
  if (size <= largestBody[kind]) return;
  throw new Refusal(413, 'TOO_LARGE', 'O que você enviou é grande demais.');
}

/** Creates the `Call` for a request. Throws if the user may not use the endpoint. */
function openCall(
  c: ApiContext,
  endpoint: Endpoint,
  context: ServerContext,
  outbox = new Outbox(),
  { params = c.req.param(), madeAt = madeAtOf(c) } = {},
): Call {
  const { db, control, appOrigin } = context;
  const client = clientOf(c, context);
  const call = new Call({
    db,
    params,
    client,
    token: tokenOf(c, client),
    appOrigin,
    origin: originOf(c, context),
    storeId: c.req.header(storeHeader),
    madeAt,
    outbox,
    services: control.services,
    signal: c.req.raw.signal,
  });
  call.demand(endpoint.access);
  demandAllowedForSupport(call, endpoint);
  return call;
}

function madeAtOf(c: ApiContext): string | undefined {
  const now = Date.now();
  const agoMs = Number(c.req.header(madeAgoHeader));
  return agoMs >= 0 && agoMs < now ? new Date(now - agoMs).toISOString() : undefined;
}

const originOf = (c: ApiContext, { namedOrigin }: ServerContext) =>
  namedOrigin ?? new URL(c.req.url).origin;

function readInput(call: Call, c: ApiContext, endpoint: Endpoint, body: unknown) {
  call.body = checkedInput(endpoint.body, body);
  call.query = checkedInput(endpoint.query, c.req.query());
}

function checkedInput(schema: Schema | undefined, input: unknown): unknown {
  // Endpoints whose schema depends on the URL check the input themselves.
  if (!schema) return input;
  const checked = check(schema, input ?? {});
  if (!checked.ok) throw refuse.fields(checked.fields);
  return checked.value;
}

async function readJson(c: ApiContext): Promise<unknown> {
  const text = await c.req.text();
  if (text === '') return undefined;
  try {
    return JSON.parse(text);
  } catch {
    throw new Refusal(400, 'BAD_REQUEST', 'Não foi possível ler os dados enviados.');
  }
}

function clientOf(c: ApiContext, { proxies }: ServerContext): Client {
  const type = c.req.header('x-client-type') as ClientType | undefined;
  return {
    type: type && clientTypes.includes(type) ? type : 'web',
    userAgent: c.req.header('user-agent') ?? '',
    ip: addressOf(c, proxies),
    device: getCookie(c, deviceCookie),
  };
}

/**
 * Returns the client's IP address. Anybody can send the header `x-forwarded-for`, so only the entries at its end count,
 * which our own proxies have added.
 */
function addressOf(c: ApiContext, proxies: number): string {
  const noted = c.req.header('x-forwarded-for')?.split(',') ?? [];
  const caller = proxies > 0 ? noted.at(-proxies)?.trim() : undefined;
  return caller || (c.env?.incoming?.socket.remoteAddress ?? '');
}

/** Returns the session token, which the mobile app sends in a header and browsers in a cookie. */
function tokenOf(c: ApiContext, client: Client): string | null {
  if (client.type === 'mobile') {
    return c.req.header('authorization')?.replace(/^Bearer /, '') ?? null;
  }
  return getCookie(c, cookieName) ?? null;
}

function writeCookie(
  c: ApiContext,
  context: ServerContext,
  name: string,
  value: string | null | undefined,
) {
  if (value === null) deleteCookie(c, name);
  if (!value) return;
  setCookie(c, name, value, {
    httpOnly: true,
    sameSite: 'Lax',
    secure: originOf(c, context).startsWith('https:'),
    maxAge: rememberedMs / 1000,
  });
}

function failed(c: ApiContext, failure: unknown): Response {
  const requestId = crypto.randomUUID();
  if (failure instanceof Refusal) {
    const { code, message, details, status } = failure;
    return c.json({ error: { code, message, ...(details && { details }), requestId } }, status);
  }
  console.error(requestId, failure);
  const message = isDiskFull(failure)
    ? 'O disco do servidor está cheio, e nada foi salvo. Avise quem cuida dele.'
    : 'Erro inesperado no servidor. Tente novamente.';
  return c.json<ApiErrorEnvelope>({ error: { code: 'INTERNAL', message, requestId } }, 500);
}

/** Returns an error page like that of a proxy, without anything from this server. */
function playedFailure({ status = 503 }: Fault): Response {
  return new Response('<h1>Fora do ar</h1>', { status, headers: { 'content-type': 'text/html' } });
}

function disconnect(c: ApiContext): Response {
  c.env.incoming.socket.destroy();
  return c.body(null);
}
