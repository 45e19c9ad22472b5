/*
 * Shows the store's suppliers with a search field, a details sheet and a form sheet for adding
 * one. The query string decides what is on screen: "excluidos" switches to the deleted suppliers
 * and "id" opens the details, while only the add form lives in component state. The search text
 * and the deleted switch feed one list query, whose result leads either to an introduction for a
 * store without suppliers or to the list itself. A saved supplier is opened by writing its id to
 * the query string, the same way as any other.
 */
import type { Supplier } from '@torvi/contracts';
import {
  Button,
  EmptyState,
  IlloAddressBook,
  lateSheet,
  SearchInput,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { asRecordId } from '#core/navigation/useRecordId.ts';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { StockPageGuard } from '#core/page/StockPageGuard.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import Plus from '~icons/ph/plus-bold';
import { useSupplierList } from '../api/suppliers.ts';
import { SupplierDetailsSheet } from '../details/SupplierDetailsSheet.tsx';
import { SupplierList, SupplierTable } from './SupplierRows.tsx';

const SupplierFormSheet = lateSheet(
  async () => (await import('../form/SupplierFormSheet.tsx')).SupplierFormSheet,
);

/**
 * The hooks of Suppliers run only once the guard renders its children, because the element is
 * merely passed to it. Calling them here instead would request the list before the guard has
 * decided anything.
 */
export function SuppliersPage() {
  return (
    <StockPageGuard title="Fornecedores" perm={['purchases.manage', 'products.manage']}>
      <Suppliers />
    </StockPageGuard>
  );
}

function Suppliers() {
  // Controls the add buttons and the link to the deleted suppliers. Searching and opening details
  // don't depend on it here.
  const mayManage = usePermission('purchases.manage');
  const isDesktop = useIsDesktop();
  const [params, change] = useQueryParams();
  // Only the exact value "1" counts, so "excluidos=true" shows the normal list.
  const showsDeleted = params.get('excluidos') === '1';
  // `text` is what the search field shows, and `search` is what the query and the messages about
  // missing results use.
  const { text, setText, search } = useSearchText();
  const list = useSupplierList({ q: search, deleted: showsDeleted });
  // True only if the store has no suppliers at all. A total of 0 proves that only without a search
  // and outside the deleted list. Placeholder data doesn't count either: after clearing a search
  // without results, the old total of 0 could still be there, and the introduction would replace
  // the search field for a moment. While nothing is loaded, the total is undefined and this stays
  // false.
  const isNew = list.data?.total === 0 && search === '' && !showsDeleted && !list.isPlaceholderData;

  const [isAdding, setAdding] = useState(false);
  const openId = asRecordId(params.get('id'));
  /** Opens or closes the details of a supplier. Adds a history entry, so that the back button closes them. */
  const open = (id: string | null) => change({ id }, { replace: false });
  // Keeps the current parameters in the link, so that opening a supplier doesn't lose the deleted
  // list. The id comes last and thus replaces one that is already there: with "excluidos=1" and
  // "id=a", the link for b has "excluidos=1" and "id=b".
  const pathOf = ({ id }: Supplier) =>
    withQuery(paths.suppliers, { ...Object.fromEntries(params), id });
  // The capital letter matters, since JSX takes a lowercase name for an HTML tag. Both components
  // must accept the same props.
  const Rows = isDesktop ? SupplierTable : SupplierList;

  return (
    <PageScaffold
      title={showsDeleted ? 'Fornecedores excluídos' : 'Fornecedores'}
      back={showsDeleted && paths.suppliers}
      width="xl"
      bleed
      actions={
        mayManage &&
        !showsDeleted &&
        !isNew && (
          <HeaderAction
            showLabel
            label="Novo fornecedor"
            icon={<Plus />}
            onClick={() => setAdding(true)}
          />
        )
      }
    >
      {isNew ? (
        <EmptyState
          illustration={<IlloAddressBook />}
          title="Cadastre seus fornecedores"
          description="Com o fornecedor na compra, você vê quanto comprou de cada um, as contas a pagar e o histórico de preços."
          actions={
            mayManage && (
              <Button size="lg" leftIcon={<Plus />} onClick={() => setAdding(true)}>
                Novo fornecedor
              </Button>
            )
          }
        />
      ) : (
        <div className="grid grid-cols-1 gap-3 py-3 lg:gap-4 lg:px-6 lg:py-4">
          <SearchInput
            aria-label="Buscar fornecedores"
            placeholder="Nome, CNPJ, contato ou cidade"
            value={text}
            onChange={setText}
            className="max-lg:mx-4 lg:max-w-90"
          />
          <ReadList
            bleed
            list={list}
            what="os fornecedores"
            empty={
              <EmptyState
                compact
                icon={<MagnifyingGlass />}
                title={
                  showsDeleted && !search
                    ? 'Nenhum fornecedor excluído'
                    : 'Nenhum fornecedor encontrado'
                }
                description={search && `Nada com "${search}". Busque pelo nome, CNPJ ou cidade.`}
              />
            }
          >
            {(suppliers) => <Rows suppliers={suppliers} pathOf={pathOf} />}
          </ReadList>
          {mayManage && !showsDeleted && list.data && (
            <Button
              variant="link"
              className="justify-self-center text-label"
              onClick={() => change({ excluidos: '1' })}
            >
              Ver fornecedores excluídos
            </Button>
          )}
        </div>
      )}
      <SupplierDetailsSheet
        open={openId !== undefined}
        id={openId ?? ''}
        onClose={() => open(null)}
        onOpenOther={open}
      />
      <SupplierFormSheet
        open={isAdding}
        onOpenChange={setAdding}
        onSaved={({ id }) => open(id)}
        onOpenExisting={(id) => {
          // The form is closed here by hand, so that the details of the existing supplier don't
          // open while the form still counts as open.
          setAdding(false);
          open(id);
        }}
      />
    </PageScaffold>
  );
}
