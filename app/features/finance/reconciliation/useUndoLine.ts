import type { StatementLine } from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { useStatementMutations } from '../api/statements.ts';

/** Puts a line back among those to reconcile, also when its row has left the screen by then. */
export function useUndoLine({ id }: StatementLine) {
  const { unmatch } = useStatementMutations();
  const undo = () =>
    void unmatch.mutateAsync(id).then(
      () => toast.success('Linha voltou para "a conciliar"'),
      // Whatever fails is told for all writes in one place.
      () => {},
    );
  return [undo, unmatch.isPending, unmatch.isSuccess] as const;
}
