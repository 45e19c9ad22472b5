/*
 * Combines a product search with a draft of the selection. The typed text is trimmed and delayed
 * before it reaches the query, and the result is drawn as checkbox rows. Each result also goes to
 * the parent through `onFound`, whatever is ticked. Ticking a row changes only the draft, which
 * reaches the parent when the user confirms.
 */
import {
  chargedPriceCents,
  formatMoney,
  joined,
  type ProductListItem,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import {
  Button,
  Checkbox,
  cx,
  EmptyState,
  ListSkeleton,
  Notice,
  remountOnOpen,
  SearchInput,
  Sheet,
  Thumbnail,
  useDebouncedValue,
} from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import { useCouponProductSearch } from '../../api/couponProducts.ts';
import { toggleId } from './toggleId.ts';

interface ProductSearchSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  value: readonly string[];
  onChange: (ids: string[]) => void;
  /** Called with the products of each search result, so that the form can show the names of the selected ones. */
  onFound: (products: readonly ProductListItem[]) => void;
}

/** Lets the user search and select products. The selection is applied only on "Concluir". */
export const ProductSearchSheet = remountOnOpen(
  ({ open, onOpenChange, value, onChange, onFound }: ProductSearchSheetProps) => {
    // The prop is only the initial value, so later changes to it don't reach a mounted sheet. A
    // fresh draft on each opening depends on the remount by `remountOnOpen`. Cancelling closes the
    // sheet without calling `onChange`.
    const [chosen, setChosen] = useState<readonly string[]>(value);
    const [typed, setTyped] = useState('');
    // Trimming comes before the 300 ms delay, so a space typed at the end gives the same text and
    // starts no new search.
    const search = useDebouncedValue(typed.trim(), 300);
    const { data, isLoadingError, isPlaceholderData, refetch } = useCouponProductSearch(
      search,
      open,
    );
    // While placeholder data is shown, the total belongs to an earlier search. Passing `undefined`
    // keeps that count from being paired with the new text.
    useAnnounceResultCount(search, isPlaceholderData ? undefined : data?.total);
    // Lets the effect call the current `onFound` without depending on it. `ProductPicker` passes a
    // new function on each render and sets state inside it, so as a dependency it would make the
    // effect run again after each of those renders, without end.
    const tell = useEffectEvent(onFound);
    useEffect(() => {
      if (data) tell(data.items);
    }, [data]);

    // Hands over the whole draft, including ids that the current search doesn't list. If 'a' is
    // ticked under one search and 'b' under the next, both are applied. The copy turns the
    // readonly array into the mutable one that `onChange` expects.
    function confirm() {
      onChange([...chosen]);
      onOpenChange(false);
    }

    // The order of the cases matters: a first load that failed has no data either, so testing
    // `!data` before `isLoadingError` would show the skeleton instead of the retry button.
    // Placeholder data keeps the old rows on screen, dimmed, until the new ones arrive. The note
    // at the end appears when the total exceeds the rows shown, for example 20 of 75.
    return (
      <Sheet
        open={open}
        onOpenChange={onOpenChange}
        title="Escolher produtos"
        description="O desconto vale só para os produtos marcados."
        footer={
          <>
            <Button variant="outline" size="lg" onClick={() => onOpenChange(false)}>
              Cancelar
            </Button>
            <Button size="lg" className="grow" onClick={confirm}>
              Concluir ({chosen.length})
            </Button>
          </>
        }
      >
        <SearchInput
          autoFocus
          placeholder="Buscar por nome ou código"
          value={typed}
          onChange={setTyped}
        />
        <div className="-mx-5 mt-3 max-h-[56vh] overflow-y-auto">
          {isLoadingError ? (
            <Notice
              role="alert"
              tone="danger"
              className="mx-5"
              action={
                <Button size="sm" variant="outline" onClick={() => refetch()}>
                  Tentar de novo
                </Button>
              }
            >
              Não foi possível buscar os produtos.
            </Notice>
          ) : !data ? (
            <ListSkeleton rows={5} />
          ) : data.items.length === 0 ? (
            <EmptyState
              compact
              icon={<MagnifyingGlass />}
              title="Nenhum produto encontrado"
              description={
                search === ''
                  ? 'Cadastre produtos para usar neste cupom.'
                  : 'Tente outro nome ou código.'
              }
            />
          ) : (
            <ul
              className={cx(
                'divide-y divide-line transition-opacity duration-base',
                isPlaceholderData && 'opacity-60 delay-300',
              )}
            >
              {data.items.map((product) => (
                <ProductOption
                  key={product.id}
                  product={product}
                  isChosen={chosen.includes(product.id)}
                  onChange={(isChosen) => setChosen(toggleId(chosen, product.id, isChosen))}
                />
              ))}
            </ul>
          )}
          {data && data.total > data.items.length && (
            <p className="px-5 py-3 text-caption text-ink-3">
              Mostrando {data.items.length} de {data.total}. Busque para encontrar outros.
            </p>
          )}
        </div>
      </Sheet>
    );
  },
);

interface ProductOptionProps {
  product: ProductListItem;
  isChosen: boolean;
  /**
   * Receives the new state of the checkbox, which the sheet applies to its draft for this one
   * product.
   */
  onChange: (isChosen: boolean) => void;
}

function ProductOption({ product, isChosen, onChange }: ProductOptionProps) {
  const { name, thumbUrl, code, isActive } = product;
  // The non-breaking spaces keep a price such as R$ 20,00 on one line. For an active product the
  // last entry is `false`, so this relies on `joined` to leave such entries out.
  const facts = [
    withNonBreakingSpaces(formatMoney(chargedPriceCents(product))),
    code,
    !isActive && 'inativo',
  ];
  return (
    <li className={cx(isChosen && 'bg-primary-soft')}>
      <Checkbox
        checked={isChosen}
        onCheckedChange={onChange}
        className="flex min-h-15 items-center px-5 py-2 [&>:last-child]:grow"
        label={
          <span className="flex items-center gap-3">
            <Thumbnail name={name} src={thumbUrl} size={40} rounded="lg" />
            <span className="min-w-0">
              <span className="line-clamp-2 font-medium">{name}</span>
              <span className="cut block text-caption text-ink-2">{joined(' · ', facts)}</span>
            </span>
          </span>
        }
      />
    </li>
  );
}
