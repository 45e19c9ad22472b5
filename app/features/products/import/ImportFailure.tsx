/*
 * Tells the user why an import stopped and how many products were created before that, or renders
 * nothing without an error. Unless the error is a refusal, products may exist beyond that count,
 * so a check is advised before a retry.
 */
import { countLabel } from '@torvi/contracts';
import { Notice } from '@torvi/ui';
import { isRefusal, takeErrorMessage } from '#core/api/errors.ts';
import type { ImportOutcome } from './importInBatches.ts';

export function ImportFailure({ created, error }: Pick<ImportOutcome, 'created' | 'error'>) {
  if (!error) return null;
  const imported = countLabel(created, 'produto importado', 'produtos importados');
  return (
    <Notice tone="danger" role="alert">
      {created > 0 && `${imported}, mas o restante falhou: `}
      {takeErrorMessage(error)}
      {!isRefusal(error) &&
        ' Alguns produtos podem ter sido cadastrados: confira antes de tentar de novo.'}
    </Notice>
  );
}
