import { pixQuerySchema } from '@torvi/contracts';
import { endpoint } from '../server/endpoint.ts';
import { demandPixCode } from './pixCode.ts';

export const pixEndpoints = [
  endpoint('GET /pix/qr', { query: pixQuerySchema }, (call) =>
    demandPixCode(call, call.query.amountCents),
  ),
];
