import type { ApiContext, ServerContext } from './serverContext.ts';

/** A response that isn't JSON, such as an event stream. It is created after the request's changes have been saved. */
export class Reply {
  readonly make: (c: ApiContext, context: ServerContext) => Response;

  constructor(make: Reply['make']) {
    this.make = make;
  }
}
