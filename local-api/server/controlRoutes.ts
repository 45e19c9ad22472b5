import { Hono } from 'hono';
import type { Control, Fault } from './control.ts';

/** The same that tests ask of the server, for trying it out by hand. */
export function controlRoutes(control: Control): Hono {
  const routes = new Hono();
  routes.get('/received', (c) => c.json(control.received));
  routes.get('/mails', (c) => c.json(control.mails));
  routes.post('/faults', async (c) => {
    control.play(await c.req.json<Fault>());
    return c.body(null, 204);
  });
  routes.delete('/faults', (c) => {
    control.stopFaults();
    return c.body(null, 204);
  });
  return routes;
}
