/*
 * Joins each statement line with its entry and, while it is pending, with suggested matches. Both
 * readers are set up once per call and then used line by line, and the result keeps the order of
 * the lines.
 */
import type { StatementLine } from '@torvi/contracts';
import type { Call } from '../../server/call.ts';
import { currentStore } from '../../stores/currentStore.ts';
import { entries } from '../entries.ts';
import { entryReader } from '../entryRecord.ts';
import type { StoredStatementLine } from './statements.ts';
import { suggestionReader } from './suggestMatches.ts';

/** Converts statement lines for a response and adds suggested matches. All lines have to be of one account. */
export function lineRecords(call: Call, lines: readonly StoredStatementLine[]): StatementLine[] {
  const recordOf = entryReader(call.db, currentStore(call));
  // Treated lines are left out here, since they get an empty list of suggestions below.
  const suggestionsFor = suggestionReader(
    call.db,
    lines.filter(({ status }) => status === 'pending'),
  );
  return lines.map((line) => {
    const { id, day, amountCents, description, status } = line;
    const entry = entries.get(call.db, line.entryId);
    return {
      id,
      postedAt: day,
      amountCents,
      description,
      status,
      ...(status === 'pending' ? suggestionsFor(line) : { autoSuggestion: null, suggestions: [] }),
      entry: entry ? entryOf(recordOf(entry)) : null,
    };
  });
}

/**
 * Picks four fields, so that nothing else of the entry record gets into the response.
 */
const entryOf = ({
  id,
  description,
  categoryName,
  displayStatus,
}: NonNullable<StatementLine['entry']>) => ({ id, description, categoryName, displayStatus });
