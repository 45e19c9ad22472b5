import type { StatementLine } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import type { useStatementMutations } from '../api/statements.ts';

type Unmatch = ReturnType<typeof useStatementMutations>['unmatch'];

/** Moves a line back to the pending ones. The confirmation shows even if the line's row is no longer on screen. */
export function unmatchLine({ id }: StatementLine, { mutateAsync }: Unmatch) {
  void mutateAsync(id).then(
    () => toast.success('Linha voltou para "a conciliar"'),
    // The app already shows an error toast for every failed request.
    () => {},
  );
}
