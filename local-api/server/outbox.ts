import type { LiveEventName, LiveEvents } from '@torvi/contracts';

export interface Mail {
  to: string;
  subject: string;
  text: string;
  /** The address that the mail asks to open. */
  link: string;
}

/** News for whoever has a store open, or for one of its members alone. */
export interface LiveEvent {
  storeId: string;
  userId: string | undefined;
  name: LiveEventName;
  data: LiveEvents[LiveEventName];
}

/** Collects what a request sends out, and lets it go only when the request is booked. */
export class Outbox {
  readonly mails: Mail[] = [];
  readonly events: LiveEvent[] = [];

  mail(mail: Mail) {
    this.mails.push(mail);
  }

  publish<Name extends LiveEventName>(
    storeId: string,
    name: Name,
    data: LiveEvents[Name],
    userId?: string,
  ) {
    this.events.push({ storeId, userId, name, data });
  }

  /** Keeps what `act` puts in only if it succeeds. */
  attempt<Result>(act: () => Result): Result {
    const { length: mails } = this.mails;
    const { length: events } = this.events;
    try {
      return act();
    } catch (failure) {
      this.mails.length = mails;
      this.events.length = events;
      throw failure;
    }
  }
}
