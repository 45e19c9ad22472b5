/*
 * Shows one category and switches between three states: the plain row, the edit form in its place,
 * and the row with the line picker open. A line chosen in the picker is saved directly, unlike in
 * the form, where it waits for the other fields. Deleting asks for confirmation first. The three
 * actions need the manage permission, and deleting also requires that the category isn't a system
 * one.
 */
import type { DreGroup, FinanceCategory } from '@torvi/contracts';
import { IconButton, toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import Lock from '~icons/ph/lock-simple';
import Pencil from '~icons/ph/pencil-simple';
import Trash from '~icons/ph/trash';
import { useFinanceCategoryMutations } from '../api/categories.ts';
import { DreGroupPicker, lineLabel } from './DreGroupPicker.tsx';
import { FinanceCategoryForm } from './FinanceCategoryForm.tsx';

interface FinanceCategoryRowProps {
  category: FinanceCategory;
  canManage: boolean;
}

export function FinanceCategoryRow({ category, canManage }: FinanceCategoryRowProps) {
  const { id, name, type, color, dreGroup, isSystem } = category;
  // One state for both, so the form and the picker can't be open at the same time. Null is the
  // plain row.
  const [open, setOpen] = useState<'form' | 'line' | null>(null);
  const close = () => setOpen(null);
  const { update, remove } = useFinanceCategoryMutations();
  const confirm = useConfirm();

  // Waits for the answer before anything is deleted; declining leaves the category untouched. The
  // text tells the user that entries survive without a category.
  async function askToDelete() {
    const isConfirmed = await confirm({
      title: `Excluir "${name}"?`,
      description:
        'Os lançamentos e as despesas fixas dessa categoria continuam salvos, mas ficam sem categoria.',
      confirmLabel: 'Excluir',
      tone: 'danger',
    });
    if (isConfirmed) remove.mutate(id, { onSuccess: () => toast.success('Categoria excluída') });
  }

  // Sends just the line, so name and color stay out of the request. Null is a real value here and
  // takes the category out of the income statement.
  function moveTo(group: DreGroup | null) {
    update.mutate(
      { id, input: { dreGroup: group } },
      {
        // Closes the picker on success. After a failure it stays open, and the user can try again.
        onSuccess: () => {
          // Uses the group that was just picked, since the category in the props may still carry
          // the old line at this moment.
          const description = `${name} agora entra em ${lineLabel(group)}.`;
          toast.success('Linha do DRE trocada', { description });
          close();
        },
      },
    );
  }

  // Returns early with its own list item, so the parent's list keeps valid markup while the form
  // replaces the row.
  if (open === 'form') {
    return (
      <li>
        <FinanceCategoryForm type={type} category={category} onDone={close} />
      </li>
    );
  }
  // The same text is a button for those who can manage categories and a plain paragraph for
  // everyone else.
  const line = `No DRE: ${lineLabel(dreGroup)}`;
  // A category without a color gets a neutral dot. System categories show a lock instead of the
  // delete button, but can still be edited and moved to another line.
  return (
    <li className="flex min-h-15 items-center gap-3 px-4 py-2 sm:px-5">
      <span
        aria-hidden="true"
        style={{ backgroundColor: color ?? 'var(--color-ink-3)' }}
        className="size-3 shrink-0 rounded-full"
      />
      <div className="min-w-0 grow">
        <p className="flex items-center gap-1.5 font-medium">
          <span className="wrap-anywhere">{name}</span>
          {isSystem && (
            <Lock
              role="img"
              aria-label="Categoria padrão (não pode ser excluída)"
              className="size-4 shrink-0 text-ink-3"
            />
          )}
        </p>
        {canManage ? (
          <button
            type="button"
            aria-label={`Linha do DRE de ${name}: ${lineLabel(dreGroup)}. Trocar`}
            onClick={() => setOpen('line')}
            className="touch-area text-left text-caption text-ink-2 underline-offset-3 hover:text-ink hover:underline"
          >
            {line}
          </button>
        ) : (
          <p className="text-caption text-ink-2">{line}</p>
        )}
      </div>
      {canManage && (
        <div className="flex shrink-0">
          <IconButton aria-label={`Editar ${name}`} onClick={() => setOpen('form')}>
            <Pencil />
          </IconButton>
          {!isSystem && (
            <IconButton
              variant="danger"
              aria-label={`Excluir ${name}`}
              disabled={remove.isPending}
              onClick={askToDelete}
            >
              <Trash />
            </IconButton>
          )}
        </div>
      )}
      <DreGroupPicker
        open={open === 'line'}
        onOpenChange={close}
        title={`Linha do DRE de "${name}"`}
        type={type}
        value={dreGroup}
        loading={update.isPending}
        onPick={moveTo}
      />
    </li>
  );
}
