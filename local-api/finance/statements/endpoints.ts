/*
 * Defines the HTTP routes for an account's bank statements and their lines. An upload is parsed by
 * `readUpload` before `importStatement` saves the lines that the account lacks. The four actions
 * on a line each change it first and then answer with its record through `recordOf`. Lists need
 * only the right to view, while routes that change data need the right to manage.
 */
import {
  type StatementImport,
  type StatementLinePage,
  statementCreateSchema,
  statementLineQuerySchema,
  statementMatchSchema,
} from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { endpoint, uploadEndpoint } from '../../server/endpoint.ts';
import { refuse } from '../../server/refusal.ts';
import { requireAccountFromUrl } from '../accounts.ts';
import { importStatement, readUpload } from './importStatement.ts';
import { createEntryFromLine, ignoreLine, matchLine, reopenLine } from './lineActions.ts';
import { lineRecords } from './lineRecord.ts';
import {
  type StoredStatement,
  type StoredStatementLine,
  statementLines,
  statements,
} from './statements.ts';

const access = 'finance.manage';
const reading = 'finance.view';

export const statementEndpoints = [
  endpoint('GET /finance/accounts/:id/statements', { access: reading }, (call) =>
    statements
      .find(call.db, { accountId: requireAccountFromUrl(call).id }, { order: '-position' })
      .map((statement) => importRecord(call, statement)),
  ),

  uploadEndpoint(
    'POST /finance/accounts/:id/statements',
    { access, read: readUpload },
    importStatement,
  ),

  endpoint('DELETE /finance/statements/:id', { access }, (call) => {
    const { id: statementId } = call.named(statements, 'Extrato não encontrado.');
    const lines = statementLines.find(call.db, { statementId });
    // One matched or created line blocks the whole deletion. The check comes before the first
    // removal, so a refusal leaves the statement complete. Pending and ignored lines don't block
    // it.
    if (lines.some(({ status }) => status === 'matched' || status === 'created')) {
      throw refuse.unprocessable(
        'Este extrato tem linhas conciliadas. Desfaça as conciliações antes.',
      );
    }
    // An import compares a file with all saved lines of the account, so lines left behind here
    // would count as duplicates when the same file is uploaded again.
    for (const { id } of lines) statementLines.remove(call.db, id);
    statements.remove(call.db, statementId);
    return { deleted: lines.length };
  }),

  endpoint(
    'GET /finance/accounts/:id/statement-lines',
    { access: reading, query: statementLineQuerySchema },
    (call): StatementLinePage => {
      const { db, query } = call;
      const { id: accountId } = requireAccountFromUrl(call);
      const found = { accountId, status: query.status, statementId: query.importId };
      const page = statementLines.page(db, found, { ...query, order: '-day' }, (line) => line);
      // Starting from zero keeps all four statuses in the answer, even those for which no group
      // comes back.
      const counts = { pending: 0, matched: 0, created: 0, ignored: 0 };
      // Groups by account alone, so the counts stay the same whichever status, statement or page
      // the query selects.
      for (const { status, count } of statementLines.groups(
        db,
        { accountId },
        { by: ['status'] },
      )) {
        counts[status] = count;
      }
      return { ...page, items: lineRecords(call, page.items), counts };
    },
  ),

  endpoint(
    'POST /finance/statement-lines/:id/match',
    { access, body: statementMatchSchema },
    (call) => recordOf(call, matchLine(call)),
  ),

  endpoint(
    'POST /finance/statement-lines/:id/create',
    { access, body: statementCreateSchema },
    (call) => recordOf(call, createEntryFromLine(call)),
  ),

  endpoint('POST /finance/statement-lines/:id/ignore', { access }, (call) =>
    recordOf(call, ignoreLine(call)),
  ),

  endpoint('POST /finance/statement-lines/:id/unmatch', { access }, (call) =>
    recordOf(call, reopenLine(call)),
  ),
];

/**
 * Handlers call this only on a request, when the constant is already set, though it stands below
 * the array.
 */
const recordOf = (call: Call, line: StoredStatementLine) => lineRecords(call, [line])[0];

function importRecord({ db }: Call, statement: StoredStatement): StatementImport {
  const { companyId, accountId, ...record } = statement;
  const ofFile = { statementId: record.id };
  // Counts saved lines, not those of the file: if 10 of 30 uploaded lines were duplicates,
  // `linesCount` is 20.
  return {
    ...record,
    linesCount: statementLines.count(db, ofFile),
    pendingCount: statementLines.count(db, { ...ofFile, status: 'pending' }),
  };
}
