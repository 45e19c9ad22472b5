/*
 * Searches products and keeps the list of those chosen for a simulated parcel. The chosen list
 * belongs to the parent: adding, removing and changing a quantity hand a new array to onChange,
 * and the component itself holds just the search text. That text reaches the search after a pause
 * in typing, and picking a match clears it, which closes the list of matches.
 */
import { chargedPriceCents, formatMoney, type ProductListItem } from '@torvi/contracts';
import { QuantityStepper, SearchInput, Skeleton, Thumbnail, useDebouncedValue } from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { useParcelProductSearch } from '../api/shipping.ts';
import type { ChosenProduct } from './simulatorForm.ts';

interface ProductPickerProps {
  products: readonly ChosenProduct[];
  onChange: (products: ChosenProduct[]) => void;
}

/**
 * Limits the pieces per product, both in the stepper and when a match is picked again.
 */
const mostPieces = 100;

export function ProductPicker({ products, onChange }: ProductPickerProps) {
  const [search, setSearch] = useState('');
  const text = useDebouncedValue(search.trim(), 300);
  const found = useParcelProductSearch(text);
  // The delayed text lags behind the input by up to 300 ms. Testing the live input as well closes
  // the list at once when it is cleared. A single character opens no list.
  const isSearching = text.length >= 2 && search.trim() !== '';
  // Passes no count while placeholder data is shown, as that total may belong to an earlier
  // search.
  useAnnounceResultCount(
    text,
    isSearching && !found.isPlaceholderData ? found.data?.total : undefined,
  );

  const setQuantity = (id: string, quantity: number) =>
    onChange(products.map((each) => (each.id === id ? { ...each, quantity } : each)));

  function add({ id, name, thumbUrl }: ProductListItem) {
    const known = products.find((each) => each.id === id);
    // Picking a known product again raises its quantity instead of adding a second row, which
    // would repeat the id used as key. At 100 pieces it stays at 100.
    if (known) setQuantity(id, Math.min(known.quantity + 1, mostPieces));
    else onChange([...products, { id, name, thumbUrl, quantity: 1 }]);
    setSearch('');
  }

  return (
    <div className="grid gap-2">
      <SearchInput
        aria-label="Buscar produto"
        placeholder="Buscar produto pelo nome ou código"
        value={search}
        onChange={setSearch}
      />
      {isSearching && (
        <div className="overflow-hidden rounded-lg border border-line">
          <ReadList
            flush
            list={found}
            what="os produtos"
            skeleton={<Skeleton className="m-3 h-4 w-2/3" />}
            empty={<p className="p-3 text-caption text-ink-3">Nenhum produto com esse nome.</p>}
          >
            {(matches) =>
              matches.map((product) => (
                <button
                  key={product.id}
                  type="button"
                  onClick={() => add(product)}
                  className="flex w-full items-center gap-2.5 px-3 py-2 text-left text-label -outline-offset-2 hover:bg-surface-2"
                >
                  <Thumbnail src={product.thumbUrl} name={product.name} size={32} />
                  <span className="min-w-0 grow truncate">{product.name}</span>
                  <span className="shrink-0 font-figures tabular-nums">
                    {formatMoney(chargedPriceCents(product))}
                  </span>
                </button>
              ))
            }
          </ReadList>
        </div>
      )}
      {products.map(({ id, name, thumbUrl, quantity }) => (
        <div key={id} className="flex items-center gap-2.5 text-label">
          <Thumbnail src={thumbUrl} name={name} size={32} />
          <span className="min-w-0 grow truncate">{name}</span>
          <QuantityStepper
            size="sm"
            label={name}
            min={1}
            max={mostPieces}
            value={quantity}
            onChange={(count) => setQuantity(id, count)}
            onRemove={() => onChange(products.filter((each) => each.id !== id))}
          />
        </div>
      ))}
    </div>
  );
}
