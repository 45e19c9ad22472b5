import type { LiveEventName, LiveEvents } from '@torvi/contracts';

export interface Mail {
  to: string;
  subject: string;
  text: string;
  /** URL that the e-mail asks its reader to open. */
  link: string;
}

/** A message to all open pages of a store. With `userId`, only this user's pages get it. */
export interface LiveEvent {
  storeId: string;
  userId: string | undefined;
  name: LiveEventName;
  data: LiveEvents[LiveEventName];
}

/** E-mails and live events of a request. They are sent only after the request's changes have been saved. */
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

  /** Runs `act`. If it throws, the e-mails and events that it has added are removed. */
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
