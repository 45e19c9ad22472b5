import type { StatementLine } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import type { useStatementMutations } from '../api/statements.ts';

type Unmatch = ReturnType<typeof useStatementMutations>['unmatch'];

/** Puts a line back among those to reconcile, also when its row has left the screen by then. */
export function unmatchLine({ id }: StatementLine, { mutateAsync }: Unmatch) {
  void mutateAsync(id).then(
    () => toast.success('Linha voltou para "a conciliar"'),
    // Whatever fails is told for all writes in one place.
    () => {},
  );
}
