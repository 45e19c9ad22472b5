/*
 * Shows the categories as rows that can be moved, shown or hidden in the catalogue, renamed and
 * deleted. The displayed order and `move` both come from `useCategoryOrder`, while the other
 * changes go through the category mutations. Updates appear before the server answers, but a
 * deleted row stays until the server has confirmed.
 */
import { countLabel, type ProductCategory } from '@torvi/contracts';
import { Card, SortableList, toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import { useCategoryMutations } from '../api/categories.ts';
import { CategoryRow } from './CategoryRow.tsx';
import { RenameCategorySheet } from './RenameCategorySheet.tsx';
import { useCategoryOrder } from './useCategoryOrder.ts';

/**
 * Line between two rows. Shorter than the row, so that it doesn't stick out of the card's rounded corners while rows
 * are dragged.
 */
const hairline =
  'before:absolute before:inset-x-4 before:top-0 before:h-px before:bg-line first:before:hidden';

export function CategoryList({ saved }: { saved: readonly ProductCategory[] }) {
  const { categories, move } = useCategoryOrder(saved);
  const { update, remove } = useCategoryMutations();
  // The category whose name is being edited, as it was when the sheet was opened. Null means that
  // the sheet is closed.
  const [renamed, setRenamed] = useState<ProductCategory | null>(null);
  const confirm = useConfirm();

  // Sends only the id and the flag, so a name changed elsewhere isn't overwritten. The toast is
  // skipped if the list is unmounted before the answer arrives.
  function show({ id, name }: ProductCategory, showInCatalog: boolean) {
    update.mutate(
      { id, showInCatalog },
      {
        onSuccess: () =>
          toast.success(
            `"${name}" ${showInCatalog ? 'aparece no catálogo' : 'oculta do catálogo'}`,
          ),
      },
    );
  }

  // `setRenamed(null)` closes the sheet without waiting for the server. It takes effect in the
  // next render, so `renamed` still holds the category in the lines below. An unchanged name sends
  // no request.
  function rename(name: string) {
    setRenamed(null);
    if (!renamed || renamed.name === name) return;
    update.mutate(
      { id: renamed.id, name },
      { onSuccess: () => toast.success('Categoria renomeada') },
    );
  }

  async function askToDelete({ id, name, productsCount }: ProductCategory) {
    const isConfirmed = await confirm({
      title: `Excluir a categoria "${name}"?`,
      description: fateOfProducts(productsCount),
      confirmLabel: 'Excluir categoria',
      tone: 'danger',
    });
    if (!isConfirmed) return;
    remove.mutate(id, { onSuccess: () => toast.success(`Categoria "${name}" excluída`) });
  }

  // Dragging and the step buttons share `move`, which takes the old and the new index: a step of
  // -1 on the row at index 2 calls `move(2, 1)`. `isFirst` and `isLast` mark the rows where a step
  // would leave the list.
  return (
    <>
      {/* `overflow-visible`, because a dragged row may leave the card. */}
      <Card className="overflow-visible">
        <SortableList
          items={categories}
          getKey={(category) => category.id}
          onReorder={move}
          itemClassName={hairline}
          renderItem={(category, { index, handleProps }) => (
            <CategoryRow
              category={category}
              handleProps={handleProps}
              isFirst={index === 0}
              isLast={index === categories.length - 1}
              onMove={(step) => move(index, index + step)}
              onShow={(showInCatalog) => show(category, showInCatalog)}
              onRename={() => setRenamed(category)}
              onDelete={() => askToDelete(category)}
            />
          )}
        />
      </Card>
      <RenameCategorySheet
        open={renamed !== null}
        name={renamed?.name ?? ''}
        onClose={() => setRenamed(null)}
        onSave={rename}
      />
    </>
  );
}

/**
 * Zero has its own sentence, as no product loses its category. Otherwise the verb is part of both
 * labels, because it changes with the count too: "continua" for one, "continuam" for several.
 */
function fateOfProducts(count: number): string {
  if (count === 0) return 'Ela não tem produtos.';
  const products = countLabel(
    count,
    'produto continua cadastrado',
    'produtos continuam cadastrados',
  );
  return `${products}, só que sem categoria.`;
}
