import { type ExportType, exportQuerySchema } from '@torvi/contracts';
import { log } from '../audit/logRequest.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { Reply } from '../server/reply.ts';
import { runInQueue } from '../server/runInQueue.ts';
import { makeFile } from './makeFile.ts';
import type { Report } from './report.ts';
import { reports } from './reports.ts';

const access = 'data.export';

export const exportEndpoints = [
  endpoint('GET /exports', { access }, (call): { types: ExportType[] } => ({
    types: reports.map((report) => {
      const { type, label, description, usesPeriod } = report;
      return { type, label, description, usesPeriod, allowed: isAllowed(call, report) };
    }),
  })),

  endpoint(
    'GET /exports/:type',
    {
      access,
      query: exportQuerySchema,
      prepare(call) {
        const report = reports.find(({ type }) => type === call.params['type']);
        if (!report) throw refuse.notFound('Este relatório não existe.');
        if (!isAllowed(call, report)) throw refuse.forbidden();
        // A large file takes much memory, so each store gets one at a time.
        return runInQueue(`exports of ${call.storeId}`, () => makeFile(call, report));
      },
    },
    (call, { title, name, type, content }) => {
      log(call, 'data.exported', {
        of: { name: title },
        facts: { format: call.query.format.toUpperCase() },
      });
      const headers = {
        'content-type': type,
        'content-disposition': `attachment; filename="${name}"`,
      };
      return new Reply((c) => c.body(new Uint8Array(content), 200, headers));
    },
  ),
];

/** Tells whether the user can export a report. Support staff can't: they may see the store's data, but not copy it. */
function isAllowed(call: Call, { right }: Report): boolean {
  return !call.session.impersonation && (right === undefined || call.can(right));
}
