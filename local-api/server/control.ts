import type { LiveEventName, LiveEvents } from '@torvi/contracts';
import type { Audience } from '../events/audience.ts';
import type { Mail } from './outbox.ts';

/** A fault that the server simulates, for testing how the app reacts. */
export interface Fault {
  /** Requests that the fault affects, such as "POST /orders" or "/orders". Absent: all. */
  on?: string;
  /** Number of requests that the fault affects. Absent: all. */
  times?: number;
  delayMs?: number;
  /** Promise for which the affected requests wait. */
  until?: Promise<void>;
  /**
   * What happens to the request:
   * - `refuse`: it isn't carried out, and the response has `status`, as from a proxy
   * - `lose`: it is carried out, but the response has `status`, as from a proxy
   * - `disconnect`: the connection breaks before it is carried out
   * - `disconnect-after`: the connection breaks after it was carried out
   * - `fail`: it isn't carried out, and the response is the server's own error message
   */
  kind?: 'refuse' | 'lose' | 'disconnect' | 'disconnect-after' | 'fail';
  status?: number;
}

/** Simulated external services, and whether they are available. */
export interface Services {
  ai: boolean;
  /** Whether the payment providers respond. */
  payments: boolean;
  /** DNS records by domain, as set by a test or a developer. All other domains get default records. */
  dns: Record<string, DnsRecords>;
}

export interface DnsRecords {
  cname: string[];
  a: string[];
}

interface ReceivedCall {
  method: string;
  path: string;
  query: Record<string, string>;
  body: unknown;
}

const kept = 1_000;

/** Tools for developers and tests: received requests, sent e-mails, and simulated faults and events. */
export class Control {
  readonly received: ReceivedCall[] = [];
  readonly mails: Mail[] = [];
  readonly services: Services = { ai: true, payments: true, dns: {} };
  readonly #audience: Audience;
  #faults: Fault[] = [];

  constructor(audience: Audience) {
    this.#audience = audience;
  }

  /** Ids of the stores whose open pages receive live events. */
  get listeningStores(): string[] {
    return this.#audience.storeIds;
  }

  /** Sends a live event to the open pages of a store, although nothing has changed there. */
  publish<Name extends LiveEventName>(storeId: string, name: Name, data: LiveEvents[Name]) {
    this.#audience.deliver([{ storeId, userId: undefined, name, data }]);
  }

  play(...faults: Fault[]) {
    this.#faults.push(...faults);
  }

  /** Makes requests wait until the returned function is called. */
  hold(fault: Fault): () => void {
    let letGo = () => {};
    const until = new Promise<void>((resolve) => {
      letGo = resolve;
    });
    this.play({ ...fault, until });
    return letGo;
  }

  stopFaults() {
    this.#faults = [];
  }

  /** Returns the received requests with a method and path, such as "POST /orders". */
  receivedBy(address: string): ReceivedCall[] {
    return this.received.filter((call) => `${call.method} ${call.path}` === address);
  }

  record(call: ReceivedCall) {
    this.received.push({ ...call, body: withoutCredentials(call.body) });
    if (this.received.length > kept) this.received.shift();
  }

  faultFor(method: string, path: string): Fault | undefined {
    const fault = this.#faults.find(
      ({ on, times }) =>
        times !== 0 && (on === undefined || on === path || on === `${method} ${path}`),
    );
    if (fault?.times !== undefined) fault.times -= 1;
    return fault;
  }
}

/** Hides the credentials of payment accounts, which must not be kept anywhere. */
function withoutCredentials(body: unknown): unknown {
  if (typeof body !== 'object' || body === null) return body;
  const withheld = Object.keys(body).filter((name) => /^(credentials|webhookSecret)$/.test(name));
  if (withheld.length === 0) return body;
  return { ...body, ...Object.fromEntries(withheld.map((name) => [name, '•••'])) };
}
