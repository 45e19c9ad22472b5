import { toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useRef } from 'react';
import { deepEqual } from '../browser/deepEqual.ts';
import { asStored } from './asStored.ts';
import { changesOf } from './changesOf.ts';
import { restoredToast, tellRestored } from './tellRestored.ts';
import type { Form } from './useForm.ts';
import { hasUnsavedWork } from './useUnsavedWork.ts';

/**
 * Tells the user that unsaved work was restored, and which fields somebody else has changed too. `contentOf` returns the
 * values to compare.
 */
export function useConflictWarning<Values extends object>(
  form: Form<Values>,
  contentOf: (values: Values) => object,
  wasRestored: boolean,
) {
  const isOpen = useRef(false);
  const compared = useRef(form.saved);
  const isRestoreUntold = useRef(wasRestored);
  const tellConflicts = useEffectEvent(async () => {
    const { values: mine, saved: now } = form.get();
    const before = compared.current;
    compared.current = now;
    const isBack = isRestoreUntold.current;
    isRestoreUntold.current = false;
    if (!form.hasChanges()) return toast.dismiss(restoredToast);
    // While the changes are being sent, it is too late to check them.
    if (!isBack && !hasUnsavedWork()) return;
    // The draft was restored beside an older record from the device. The new one shows that it was saved after all.
    if (wasRestored && deepEqual(asStored(mine), asStored(now))) {
      form.restart(now);
      return toast.dismiss(restoredToast);
    }

    const fields = contestedFields(contentOf(mine), contentOf(before), contentOf(now));
    if (fields.length === 0) return isBack && tellRestored();
    const { formFieldLabel } = await import('./fieldLabels.ts');
    if (!isOpen.current) return;
    const names = fields.map(formFieldLabel).join(', ');
    const warning = `Outra pessoa também mudou: ${names}. Confira antes de salvar.`;
    if (isBack) tellRestored(warning);
    else toast.warning(warning, { id: restoredToast, duration: Number.POSITIVE_INFINITY });
  });
  const latest = form.saved;
  useEffect(() => {
    // Delayed until the page has merged what others have saved meanwhile.
    if (latest) queueMicrotask(tellConflicts);
  }, [latest]);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      toast.dismiss(restoredToast);
    };
  }, []);
}

/** Returns the fields that both the user and somebody else have changed, to different values. */
function contestedFields(mine: object, before: object, now: object): string[] {
  // Compared in both directions, because either of them may lack a field, such as the variants of a simple product.
  const theirs = { ...changesOf(before, now), ...changesOf(now, before) };
  const different = changesOf(mine, now);
  return Object.keys(changesOf(mine, before)).filter((name) => name in theirs && name in different);
}
