import { countLabel, normalizeSearch, titleCaseIfAllCaps } from '@torvi/contracts';
import {
  ListItem,
  ListSkeleton,
  remountOnOpen,
  SearchInput,
  SegmentedControl,
  Sheet,
  Thumbnail,
  useDebouncedValue,
} from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { useCategories } from '#features/products/api/categories.ts';
import { useProductList } from '#features/products/api/products.ts';
import Storefront from '~icons/ph/storefront';
import type { GridScope } from './gridScope.ts';

export type ScopeKind = 'product' | 'category';

interface GridScopeSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  kind: ScopeKind;
  onKindChange: (kind: ScopeKind) => void;
  onPick: (scope: GridScope) => void;
}

export const GridScopeSheet = remountOnOpen(
  ({ open, onOpenChange, kind, onKindChange, onPick }: GridScopeSheetProps) => {
    const [search, setSearch] = useState('');
    function pick(scope: GridScope) {
      onPick(scope);
      onOpenChange(false);
    }
    return (
      <Sheet open={open} onOpenChange={onOpenChange} title="Ver a grade de">
        <div className="grid grid-cols-1 gap-3">
          <SegmentedControl
            aria-label="Tipo de recorte"
            options={[
              { value: 'product', label: 'Um produto' },
              { value: 'category', label: 'Uma categoria' },
            ]}
            value={kind}
            onChange={onKindChange}
          />
          <SearchInput
            autoFocus
            placeholder={kind === 'product' ? 'Buscar produto' : 'Buscar categoria'}
            value={search}
            onChange={setSearch}
          />
          <div className="-mx-4 h-[50dvh] overflow-y-auto border-t border-line">
            <ListItem
              leading={<Storefront />}
              title="Loja inteira"
              subtitle="Todos os produtos com tamanho ou cor"
              chevron={false}
              onClick={() => pick({})}
            />
            {kind === 'product' ? (
              <Products search={search} onPick={(productId) => pick({ productId })} />
            ) : (
              <Categories search={search} onPick={(categoryId) => pick({ categoryId })} />
            )}
          </div>
        </div>
      </Sheet>
    );
  },
);

interface FoundProps {
  search: string;
  onPick: (id: string) => void;
}

function Products({ search, onPick }: FoundProps) {
  const q = useDebouncedValue(search.trim(), 250);
  return (
    <ReadList
      flush
      list={useProductList({ q, sort: 'best_sellers' })}
      what="os produtos"
      skeleton={<ListSkeleton rows={4} />}
      empty={<Nothing>Nenhum produto encontrado.</Nothing>}
    >
      {(products) =>
        products.map(
          ({ id, name, thumbUrl, imageUrl, categoryName, hasVariants, variantsCount }) => (
            <ListItem
              key={id}
              leading={<Thumbnail src={thumbUrl ?? imageUrl} name={name} size={40} />}
              title={name}
              subtitle={`${categoryName ? titleCaseIfAllCaps(categoryName) : 'Sem categoria'} · ${
                hasVariants ? countLabel(variantsCount, 'variação', 'variações') : 'sem variações'
              }`}
              chevron={false}
              onClick={() => onPick(id)}
            />
          ),
        )
      }
    </ReadList>
  );
}

function Categories({ search, onPick }: FoundProps) {
  const list = useCategories();
  const wanted = normalizeSearch(search);
  const found = list.data?.filter(
    ({ isActive, name }) => isActive && normalizeSearch(name).includes(wanted),
  );
  useAnnounceResultCount(wanted, found?.length);
  return (
    <ReadList
      flush
      list={{ ...list, data: found }}
      what="as categorias"
      skeleton={<ListSkeleton rows={4} avatar={false} />}
      empty={<Nothing>Nenhuma categoria encontrada.</Nothing>}
    >
      {(categories) =>
        categories.map(({ id, name, productsCount }) => (
          <ListItem
            key={id}
            title={titleCaseIfAllCaps(name)}
            subtitle={countLabel(productsCount, 'produto', 'produtos')}
            chevron={false}
            onClick={() => onPick(id)}
          />
        ))
      }
    </ReadList>
  );
}

const Nothing = ({ children }: { children: string }) => (
  <p className="p-4 text-ink-2 text-label">{children}</p>
);
