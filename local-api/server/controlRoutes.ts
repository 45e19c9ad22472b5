import { Hono } from 'hono';
import type { Control, Fault, Services } from './control.ts';
import type { LiveEvent } from './outbox.ts';

export function controlRoutes(control: Control): Hono {
  const routes = new Hono();
  routes.get('/received', (c) => c.json(control.received));
  routes.get('/mails', (c) => c.json(control.mails));
  routes.post('/events', async (c) => {
    const { name, data = {} } = await c.req.json<LiveEvent>();
    for (const storeId of control.listeningStores) control.publish(storeId, name, data);
    return c.body(null, 204);
  });
  routes.post('/services', async (c) => {
    Object.assign(control.services, await c.req.json<Partial<Services>>());
    return c.json(control.services);
  });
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
