export interface Mail {
  to: string;
  subject: string;
  text: string;
  /** The address that the mail asks to open. */
  link: string;
}

/** Collects what a request sends out, and lets it go only when the request is booked. */
export class Outbox {
  readonly mails: Mail[] = [];

  mail(mail: Mail) {
    this.mails.push(mail);
  }
}
