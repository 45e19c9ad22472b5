import type { LiveEventName, LiveEvents } from '@torvi/contracts';
import type { Audience } from '../events/audience.ts';
import type { Mail } from './outbox.ts';

/** A fault for the server to play, so that the app can be seen and tested meeting it. */
export interface Fault {
  /** Which calls it meets: "POST /orders", "/orders", or every call when absent. */
  on?: string;
  /** How many of them; all when absent. */
  times?: number;
  delayMs?: number;
  /** The calls wait for this. */
  until?: Promise<void>;
  /**
   * `refuse` answers with `status` before anything is booked, `lose` books and then answers with it, both as a
   * proxy would; `disconnect` breaks the connection before booking, `disconnect-after` behind it. `fail` is the
   * server's own fault: it says that nothing was booked.
   */
  kind?: 'refuse' | 'lose' | 'disconnect' | 'disconnect-after' | 'fail';
  status?: number;
}

/** The outside services that the server leans on, and whether they answer. */
export interface Services {
  ai: boolean;
  /** The payment providers. */
  payments: boolean;
  /** What the name servers say about a domain, where a test or a developer wants to decide it. */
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

/** What developers and tests ask of the server besides its work. */
export class Control {
  readonly received: ReceivedCall[] = [];
  readonly mails: Mail[] = [];
  readonly services: Services = { ai: true, payments: true, dns: {} };
  readonly #audience: Audience;
  #faults: Fault[] = [];

  constructor(audience: Audience) {
    this.#audience = audience;
  }

  /** The stores whose open pages listen for live events. */
  get listeningStores(): string[] {
    return this.#audience.storeIds;
  }

  /** Tells the open pages of a store what did not really happen. */
  publish<Name extends LiveEventName>(storeId: string, name: Name, data: LiveEvents[Name]) {
    this.#audience.deliver([{ storeId, userId: undefined, name, data }]);
  }

  play(...faults: Fault[]) {
    this.#faults.push(...faults);
  }

  /** Keeps calls waiting until the returned function is called. */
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

  /** The calls to one address, "POST /orders". */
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

/** What opens the shop's account at a payment provider is kept nowhere, not even here. */
function withoutCredentials(body: unknown): unknown {
  if (typeof body !== 'object' || body === null) return body;
  const withheld = Object.keys(body).filter((name) => /^(credentials|webhookSecret)$/.test(name));
  if (withheld.length === 0) return body;
  return { ...body, ...Object.fromEntries(withheld.map((name) => [name, '•••'])) };
}
