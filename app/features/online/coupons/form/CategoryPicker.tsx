/*
 * Lets the user tick categories and passes the new list of ids to `onChange`. The chosen ids
 * belong to the parent; the component itself holds just the search text. The text narrows the rows
 * on screen, while the counter and the button below them work with the whole selection. A failed
 * load, a running load and a store without categories each return early, so the code after them
 * can count on at least one category.
 */
import { countLabel, normalizeSearch, titleCaseIfAllCaps } from '@torvi/contracts';
import { Button, Checkbox, cx, ListSkeleton, Notice, SearchInput } from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { useCategories } from '#features/products/api/categories.ts';
import { toggleId } from './toggleId.ts';

/** Number of categories up to which no search field is shown. */
const fewCategories = 8;

interface CategoryPickerProps {
  /**
   * Ids of the chosen categories. The component doesn't change this array: a tick leads to
   * `onChange` with another list, and the row changes once the parent passes that list back.
   */
  value: readonly string[];
  onChange: (ids: string[]) => void;
}

export function CategoryPicker({ value, onChange }: CategoryPickerProps) {
  const { data: categories, isLoadingError, refetch } = useCategories();
  const [typed, setTyped] = useState('');
  const search = normalizeSearch(typed);
  // Both sides are normalized, so they are compared in the same form. An empty search matches each
  // name. The fallback to an empty list is needed because the hook below must run on each render,
  // also before the categories have arrived.
  const found = (categories ?? []).filter(({ name }) => normalizeSearch(name).includes(search));
  useAnnounceResultCount(search, found.length);

  // True only if the first load failed. When a later refetch fails, the categories from before are
  // still there and the list stays usable.
  if (isLoadingError) {
    return (
      <Notice
        tone="danger"
        action={
          <Button size="sm" variant="outline" onClick={() => refetch()}>
            Tentar de novo
          </Button>
        }
      >
        Não foi possível carregar as categorias.
      </Notice>
    );
  }
  if (!categories) return <ListSkeleton rows={3} avatar={false} />;
  if (categories.length === 0) {
    return (
      <Notice
        tone="info"
        action={
          <Button asChild size="sm" variant="outline">
            <Link to={paths.products}>Ir para Produtos</Link>
          </Button>
        }
      >
        Você ainda não tem categorias. Crie categorias no cadastro de produtos.
      </Notice>
    );
  }

  // Looks at the complete list, not at `found`. With 10 categories and a search that finds 2,
  // "Selecionar todas" therefore chooses 10, and "Limpar" also clears chosen rows that the search
  // hides.
  const isAllChosen = categories.every(({ id }) => value.includes(id));
  return (
    <div className="grid grid-cols-1 gap-2">
      {categories.length > fewCategories && (
        <SearchInput
          placeholder="Buscar categoria"
          value={typed}
          onChange={setTyped}
          // Keeps Enter in this search field from submitting the whole form.
          onKeyDown={(event) => event.key === 'Enter' && event.preventDefault()}
        />
      )}
      <ul className="max-h-80 divide-y divide-line overflow-y-auto rounded-xl border border-line-strong">
        {found.map(({ id, name, productsCount }) => {
          const isChosen = value.includes(id);
          return (
            <li key={id} className={cx(isChosen && 'bg-primary-soft')}>
              <Checkbox
                checked={isChosen}
                onCheckedChange={(chosen) => onChange(toggleId(value, id, chosen))}
                className="flex min-h-11 items-center px-3.5 py-2 [&>:last-child]:grow"
                label={
                  <span className="flex items-baseline justify-between gap-3">
                    <span className="min-w-0 wrap-anywhere">{titleCaseIfAllCaps(name)}</span>
                    <span
                      className={cx(
                        'shrink-0 text-caption',
                        isChosen ? 'text-primary-strong' : 'text-ink-3',
                      )}
                    >
                      {countLabel(productsCount, 'produto', 'produtos')}
                    </span>
                  </span>
                }
              />
            </li>
          );
        })}
        {found.length === 0 && (
          <li className="px-3.5 py-3 text-ink-2 text-label">Nenhuma categoria encontrada.</li>
        )}
      </ul>
      <div className="flex items-center justify-between gap-3 text-label">
        <span className="text-caption text-ink-3">
          {countLabel(value.length, 'categoria escolhida', 'categorias escolhidas')}
        </span>
        <Button
          variant="link"
          className="text-label"
          onClick={() => onChange(isAllChosen ? [] : categories.map(({ id }) => id))}
        >
          {isAllChosen ? 'Limpar' : 'Selecionar todas'}
        </Button>
      </div>
    </div>
  );
}
