import type { ApiContext, ServerContext } from './serverContext.ts';

/** An answer that is no JSON, such as a stream of events. It is made once the request is booked. */
export class Reply {
  readonly make: (c: ApiContext, house: ServerContext) => Response;

  constructor(make: Reply['make']) {
    this.make = make;
  }
}
