import type { StatementLine } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { openStore } from '../../stores/openStore.ts';
import { entries } from '../entries.ts';
import { entryReader } from '../entryRecord.ts';
import type { StoredStatementLine } from './statements.ts';

/** Lines as the screen shows them, for one answer. */
export function lineReader(call: Call): (line: StoredStatementLine) => StatementLine {
  const recordOf = entryReader(call.db, openStore(call));
  return ({ id, day, amountCents, description, status, entryId }) => {
    const entry = entries.get(call.db, entryId);
    return {
      id,
      postedAt: day,
      amountCents,
      description,
      status,
      autoSuggestion: null,
      suggestions: [],
      entry: entry ? entryOf(recordOf(entry)) : null,
    };
  };
}

const entryOf = ({
  id,
  description,
  categoryName,
  displayStatus,
}: NonNullable<StatementLine['entry']>) => ({ id, description, categoryName, displayStatus });
