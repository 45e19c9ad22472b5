/*
 * Shows the category editor to users who may manage products, and tells others which permission to
 * ask for. The editor's single query feeds the subtitle, the form for new categories and the
 * sortable list. Category mutations patch that same cached query, so the parts stay in step
 * without callbacks between them.
 */
import { countLabel } from '@torvi/contracts';
import { EmptyState, ListSkeleton } from '@torvi/ui';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { NoAccess } from '#core/page/NoAccess.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import DotsSixVertical from '~icons/ph/dots-six-vertical-bold';
import Tag from '~icons/ph/tag-fill';
import { useCategories } from '../api/categories.ts';
import { CategoryList } from './CategoryList.tsx';
import { NewCategoryForm } from './NewCategoryForm.tsx';

export function CategoriesPage() {
  const back = useBackTarget(paths.products);
  const canManage = usePermission('products.manage');
  // The query lives in `CategoriesEditor`, so it isn't started for users without the permission.
  // Hooks can't be called conditionally, so calling it in this component would load the categories
  // for them too.
  if (canManage) return <CategoriesEditor back={back} />;
  return (
    <NoAccess
      title="Categorias"
      back={back}
      advice="Peça ao responsável pela loja a permissão “Cadastrar e editar produtos” para gerenciar categorias."
    />
  );
}

function CategoriesEditor({ back }: { back: string | true }) {
  // Until the first load ends, `data` is undefined: the subtitle has no count and the form gets an
  // empty array. The form stands outside `ReadList`, so it's there even when the list is empty,
  // and the empty state can point to it.
  const list = useCategories();
  return (
    <PageScaffold
      title="Categorias"
      subtitle={list.data && countLabel(list.data.length, 'categoria', 'categorias')}
      back={back}
      width="md"
      className="grid grid-cols-1 gap-4"
    >
      <p className="text-label text-ink-2">
        A ordem aqui é a ordem das abas no PDV e no catálogo online. Arraste pela alça{' '}
        <DotsSixVertical aria-hidden="true" className="inline size-4 align-text-bottom" /> ou use as
        setas.
      </p>
      <NewCategoryForm categories={list.data ?? []} />
      <ReadList
        list={list}
        what="as categorias"
        skeleton={<ListSkeleton rows={5} avatar={false} />}
        empty={
          <EmptyState
            compact
            icon={<Tag />}
            title="Organize seus produtos"
            description="Categorias viram abas no PDV e no catálogo, facilitando a vida de quem compra. Crie a primeira acima."
          />
        }
      >
        {(categories) => <CategoryList saved={categories} />}
      </ReadList>
    </PageScaffold>
  );
}
