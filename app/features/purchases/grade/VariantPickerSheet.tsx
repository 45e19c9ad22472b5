/*
 * Lets the user settle which variant of a product an invoice line means and passes the product and
 * variant to the caller. The selection is worked out on each render from what the user tapped, the
 * variant linked so far, or a guess from the invoice text, in that order. The user can also leave
 * the variant open and distribute the goods later, or register a new variant in a nested sheet.
 * All three ways end in the same function, which reports the choice and closes the sheet.
 */
import {
  askToChoose,
  findVariant,
  formatQuantity,
  isSizeOption,
  joined,
  type Product,
  type ProductVariant,
  readGoods,
} from '@torvi/contracts';
import { Button, cx, Notice, remountOnOpen, Sheet, Thumbnail } from '@torvi/ui';
import { useState } from 'react';
import { LoadError } from '#core/page/LoadError.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useProduct } from '#features/products/api/products.ts';
import Check from '~icons/ph/check-bold';
import Plus from '~icons/ph/plus-bold';
import { buildVariantGrid } from '../shared/variantGrid.ts';
import { GradeSkeleton } from './GradeSkeleton.tsx';
import { GradeTable, MissingVariant } from './GradeTable.tsx';
import { NewVariantSheet } from './NewVariantSheet.tsx';

interface VariantPickerSheetProps {
  productId: string | undefined;
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Description of the item on the invoice. If it contains the name of a variant, this variant is suggested. */
  description?: string | undefined;
  /** Additional text on the invoice, such as the quantity of each size. */
  note?: string | null | undefined;
  /**
   * Null, or an id that the product doesn't have, counts as no choice, so a guess from the
   * description is tried. `LinkToCatalogDialog` passes null once the user has picked a product
   * there, since the earlier variant may belong to another one.
   */
  currentVariantId?: string | null | undefined;
  /**
   * Called without a variant if the invoice line contains several variants. The user enters the quantity of each
   * variant later.
   */
  onPick: (product: Product, variant?: ProductVariant) => void;
}

/** Asks which variant of a product an invoice line refers to. */
export const VariantPickerSheet = remountOnOpen(
  ({
    productId,
    open,
    onOpenChange,
    description = '',
    note,
    currentVariantId,
    onPick,
  }: VariantPickerSheetProps) => {
    const query = useProduct(productId);
    const product = query.data;
    // Keeps the id rather than the variant, so the selection is looked up in the latest product
    // data and its name and stock stay current.
    const [tappedId, setTappedId] = useState<string>();
    const [isCreating, setCreating] = useState(false);
    // Hides only the button for a new variant. Choosing an existing one or distributing stays
    // possible without this permission.
    const canCreate = usePermission('products.manage');

    const variantOf = (id: string | null | undefined) =>
      product?.variants.find((variant) => variant.id === id);
    // A tap wins over the variant linked before. If the tapped id is no longer in the product, the
    // linked variant applies again.
    const settled = variantOf(tappedId) ?? variantOf(currentVariantId);
    // Guesses only while nothing is settled. The notice asking the user to check the guess
    // therefore disappears with the first tap, even if the user taps the guessed variant itself.
    const guessed = product && !settled ? findVariant(product, readGoods(description)) : undefined;
    const selected = settled ?? guessed;

    // Takes the product as a parameter because a variant that was just created comes with the
    // changed product, while the one loaded here may not contain it yet. Without a variant, the
    // caller learns that the goods are to be distributed.
    function pick(from: Product, variant?: ProductVariant) {
      onPick(from, variant);
      onOpenChange(false);
    }

    // The footer button stays disabled until a variant is selected or guessed, so a good guess
    // needs a single click. "Distribuir na compra" ignores the selection and passes the product
    // alone. The nested sheet closes itself before it calls `pick`, which then closes this one.
    return (
      <Sheet
        open={open}
        onOpenChange={onOpenChange}
        size="lg"
        title="Escolher a variação"
        description={product?.name}
        footer={
          <Button
            size="lg"
            block
            disabled={!selected}
            onClick={() => product && selected && pick(product, selected)}
          >
            <span className="line-clamp-2">
              {selected ? `Usar ${selected.name}` : choiceOf(product)}
            </span>
          </Button>
        }
      >
        {query.isLoadingError && <LoadError flush error={query.error} onRetry={query.refetch} />}
        {query.isPending && <GradeSkeleton label="Carregando variações" />}
        {product && (
          <div className="grid grid-cols-1 gap-4">
            <div className="flex items-center gap-3">
              <Thumbnail
                name={product.name}
                src={product.images[0]?.thumbUrl ?? product.thumbUrl}
                size={44}
                rounded="lg"
              />
              {description && (
                <p className="min-w-0 text-label wrap-anywhere text-ink-2">
                  Na nota: {joined(' · ', [description, note])}
                </p>
              )}
            </div>
            {guessed && (
              <Notice tone="info">Pela descrição da nota, deve ser {guessed.name}. Confira.</Notice>
            )}
            <VariantButtons
              product={product}
              selectedId={selected?.id}
              onSelect={(variant) => setTappedId(variant.id)}
            />
            <div className="flex flex-wrap items-center gap-x-3 gap-y-2 text-label">
              {product.options.some(({ name, values }) => isSizeOption(name, values))
                ? 'Vieram vários tamanhos?'
                : 'Veio mais de uma variação?'}
              <Button variant="soft" size="sm" onClick={() => pick(product)}>
                Distribuir na compra
              </Button>
            </div>
            <p className="text-caption text-ink-3">
              O número em cada quadrado é o estoque atual da variação.
            </p>
            {canCreate && (
              <Button
                variant="soft"
                size="sm"
                leftIcon={<Plus />}
                className="justify-self-start"
                onClick={() => setCreating(true)}
              >
                Cadastrar outra variação
              </Button>
            )}
            <NewVariantSheet
              open={isCreating}
              onOpenChange={setCreating}
              product={product}
              description={description}
              onCreated={pick}
            />
          </div>
        )}
      </Sheet>
    );
  },
);

/**
 * Names the product's own options in the prompt, for example "Cor" and "Tamanho". While the
 * product is loading, or if it has no options, the general word "variação" is used.
 */
function choiceOf(product: Product | undefined): string {
  const names = product?.options.map(({ name }) => name) ?? [];
  return askToChoose(...(names.length > 0 ? names : ['variação']));
}

interface VariantButtonsProps {
  product: Product;
  /**
   * Undefined leaves all buttons unpressed.
   */
  selectedId: string | undefined;
  onSelect: (variant: ProductVariant) => void;
}

/**
 * The grid can have cells for combinations that the product doesn't offer. These show a
 * placeholder that can't be selected, which keeps the other cells in their row and column.
 */
function VariantButtons({ product, selectedId, onSelect }: VariantButtonsProps) {
  return (
    <GradeTable grid={buildVariantGrid(product)}>
      {(variant) =>
        variant ? (
          <VariantButton
            variant={variant}
            isSelected={variant.id === selectedId}
            onSelect={() => onSelect(variant)}
          />
        ) : (
          <MissingVariant />
        )
      }
    </GradeTable>
  );
}

interface VariantButtonProps {
  variant: ProductVariant;
  isSelected: boolean;
  onSelect: () => void;
}

/**
 * Shows the stock as its only visible text, or a check mark when selected, so the variant's name
 * has to come from `aria-label`. Inactive variants can still be chosen, because an invoice may
 * contain goods that are no longer on sale. They are dimmed only while unselected, so that the
 * selected state keeps its full contrast.
 */
function VariantButton({ variant, isSelected, onSelect }: VariantButtonProps) {
  const { name, stock, isActive } = variant;
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      aria-label={isActive ? name : `${name} (inativa)`}
      onClick={onSelect}
      className={cx(
        'grid h-12 w-full min-w-12 place-items-center rounded-lg px-1 text-label font-semibold tabular-nums transition-colors duration-fast',
        isSelected
          ? 'bg-primary text-on-primary'
          : 'bg-surface inset-ring inset-ring-line-strong hover:bg-surface-2',
        !isActive && !isSelected && 'text-ink-3 opacity-60',
      )}
    >
      {isSelected ? <Check aria-hidden="true" className="size-5" /> : formatQuantity(stock)}
    </button>
  );
}
