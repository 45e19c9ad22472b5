/*
 * Shows a searchable product list in a sheet and hands the choice to the caller. The search
 * field's text drives the list query, and a press on a row goes through one function that either
 * reports the product at once or toggles it in the local selection. With several products, the
 * selection leaves only through the confirm button. With a single one, the footer can instead open
 * NewProductSheet, whose created product takes the same path as a picked one.
 */
import {
  countLabel,
  joined,
  type Product,
  type ProductCreateInput,
  type ProductListItem,
  titleCaseIfAllCaps,
} from '@torvi/contracts';
import {
  Button,
  cx,
  EmptyState,
  ListSkeleton,
  remountOnOpen,
  SearchInput,
  Sheet,
  Thumbnail,
} from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import CheckCircle from '~icons/ph/check-circle-fill';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import Plus from '~icons/ph/plus-bold';
import { useProductList } from '../api/products.ts';
import { NewProductSheet } from './NewProductSheet.tsx';
import { useProductSearchField } from './useProductSearchField.ts';

interface PickerProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  title?: string | undefined;
  description?: string | undefined;
}

interface SinglePickerProps extends PickerProps {
  /**
   * May be left out, so a caller that wants one product needs no flag.
   */
  multiple?: false | undefined;
  /** Called with the chosen product. The sheet stays open until the caller closes it. */
  onPick: (product: ProductListItem | Product) => void;
  /** Known values of the wanted product, used if the user creates it here. */
  sought?: Partial<ProductCreateInput> | undefined;
}

interface MultiplePickerProps extends PickerProps {
  multiple: true;
  initialSelected?: readonly ProductListItem[] | undefined;
  /** Called with the products in the order in which they were chosen. */
  onPickMany: (products: ProductListItem[]) => void;
  /** Verb on the confirm button: "Contar" becomes "Contar 3 produtos". */
  confirmLabel?: string | undefined;
}

/**
 * The value of `multiple` tells the two apart. The component therefore reads the mode-specific
 * props through `props` after checking it, which lets TypeScript narrow the type.
 */
type ProductPickerSheetProps = SinglePickerProps | MultiplePickerProps;

/** Lets the user choose one or several active products. The search covers name, code and barcode. */
export const ProductPickerSheet = remountOnOpen((props: ProductPickerSheetProps) => {
  const { open, onOpenChange, title = 'Escolher produto', description } = props;
  const { search, field } = useProductSearchField();
  // Whole products are kept instead of ids, so a chosen product stays available when a new search
  // removes it from the list. The initial selection is read only when the state is created, so a
  // later change of that prop has no effect while the sheet is open.
  const [chosen, setChosen] = useState<readonly ProductListItem[]>(
    (props.multiple && props.initialSelected) || [],
  );
  // Opens the second sheet on top of this one. It gets the search text as the name, but values
  // from `sought` win: after a search for "Cin", a sought name "Cinto" is used, while a sought
  // barcode alone leaves "Cin" in place.
  const [isCreating, setCreating] = useState(false);
  const canCreate = usePermission('products.manage');
  const list = useProductList({ q: search, sort: 'name', active: true }, open);

  // Compares ids, because the same product can be a different object in initialSelected and in a
  // loaded list.
  const isChosen = (product: ProductListItem) => chosen.some(({ id }) => id === product.id);
  // In multiple mode a second press removes the product, and choosing it again puts it last: from
  // [A, B], pressing A twice gives [B, A]. In single mode the selection stays untouched.
  function press(product: ProductListItem) {
    if (!props.multiple) props.onPick(product);
    else if (!isChosen(product)) setChosen([...chosen, product]);
    else setChosen(chosen.filter(({ id }) => id !== product.id));
  }

  // The footer depends on the mode. Several products need a confirm button, disabled while nothing
  // is chosen. For a single product there is nothing to confirm, so the place goes to the create
  // button, or stays empty without the right to manage products.
  const confirm = props.multiple ? (
    <Button
      size="lg"
      block
      disabled={chosen.length === 0}
      onClick={() => {
        // Copied because the state is read-only, while the callback expects an array that it may
        // change.
        props.onPickMany([...chosen]);
        // Here the sheet asks to be closed itself, unlike after onPick, where that is left to the
        // caller.
        onOpenChange(false);
      }}
    >
      {chosen.length === 0
        ? 'Escolha os produtos'
        : `${props.confirmLabel ?? 'Adicionar'} ${countLabel(chosen.length, 'produto', 'produtos')}`}
    </Button>
  ) : (
    canCreate && (
      <Button variant="soft" size="lg" block leftIcon={<Plus />} onClick={() => setCreating(true)}>
        Cadastrar produto novo
      </Button>
    )
  );

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="md"
      title={title}
      description={description}
      footer={confirm}
    >
      <SearchInput autoFocus aria-label="Buscar produto" {...field} />
      {/* Fixed height, so that the search field doesn't move when the results change. */}
      <div className="-mx-5 mt-3 h-[56vh] overflow-y-auto">
        <ReadList
          list={list}
          what="os produtos"
          flush
          skeleton={<ListSkeleton rows={5} />}
          pagesByButton
          empty={
            <EmptyState
              compact
              icon={<MagnifyingGlass />}
              title={search ? 'Nenhum produto encontrado' : 'Nenhum produto ativo'}
              description={
                search
                  ? `Nada com "${search}". Busque pelo nome ou pelo código.`
                  : 'Cadastre produtos em Produtos.'
              }
            />
          }
        >
          {(products) => (
            <ul className="divide-y divide-line">
              {products.map((product) => (
                <li key={product.id}>
                  <ProductButton
                    product={product}
                    isPressed={props.multiple && isChosen(product)}
                    onPress={() => press(product)}
                  />
                </li>
              ))}
            </ul>
          )}
        </ReadList>
      </div>
      {!props.multiple && (
        <NewProductSheet
          open={isCreating}
          onOpenChange={setCreating}
          product={{ name: search, ...props.sought }}
          submitLabel="Cadastrar e usar"
          onCreated={props.onPick}
        />
      )}
    </Sheet>
  );
});

interface ProductButtonProps {
  product: ProductListItem;
  /** Whether the product is selected. Undefined: only one product can be chosen, so none is marked. */
  isPressed: boolean | undefined;
  onPress: () => void;
}

/**
 * A true or false in aria-pressed makes the row a toggle for screen readers, and undefined omits
 * the attribute. The check mark is hidden from them because it would only repeat that state.
 */
function ProductButton({ product, isPressed, onPress }: ProductButtonProps) {
  return (
    <button
      type="button"
      aria-pressed={isPressed}
      onClick={onPress}
      className={cx(
        'flex min-h-16 w-full items-center gap-3 px-5 py-2 text-left -outline-offset-2 transition-colors duration-fast',
        isPressed ? 'bg-primary-soft' : 'hover:bg-surface-2 active:bg-surface-3',
      )}
    >
      <Thumbnail name={product.name} src={product.thumbUrl} size={44} rounded="lg" />
      <span className="min-w-0 grow">
        <span className="line-clamp-2 font-medium">{product.name}</span>
        <span className="cut block text-caption text-ink-2">{described(product)}</span>
      </span>
      {isPressed && (
        <CheckCircle aria-hidden="true" className="size-6 shrink-0 text-primary-strong" />
      )}
    </button>
  );
}

/** Returns the line below a product's name: "LEG-01 · Leggings · 15 variações". */
function described({ code, categoryName, hasVariants, variantsCount }: ProductListItem): string {
  // Parts that are null or false drop out: code "C1" with one variant and no category gives "C1 ·
  // 1 variação". The fallback appears only if nothing is left, so a product with a category but no
  // code shows just the category.
  return (
    joined(' · ', [
      code,
      categoryName && titleCaseIfAllCaps(categoryName),
      hasVariants && countLabel(variantsCount, 'variação', 'variações'),
    ]) || 'Sem código'
  );
}
