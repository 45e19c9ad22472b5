import type { Supplier } from '@torvi/contracts';
import {
  EmptyState,
  ListGroup,
  ListItem,
  ListSkeleton,
  SearchInput,
  Sheet,
  toast,
  useDebouncedValue,
} from '@torvi/ui';
import { useState } from 'react';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Check from '~icons/ph/check-bold';
import Plus from '~icons/ph/plus-bold';
import { useCreateSupplier, useSupplierList } from '../api/suppliers.ts';
import type { PickedSupplier } from './SupplierPicker.tsx';

interface SupplierSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  listId: string;
  value: string | null;
  onPick: (supplier: PickedSupplier | null) => void;
}

export function SupplierSheet({ open, onOpenChange, ...choice }: SupplierSheetProps) {
  return (
    <Sheet open={open} onOpenChange={onOpenChange} size="sm" title="Fornecedor">
      <SupplierChoice {...choice} />
    </Sheet>
  );
}

function SupplierChoice({
  listId,
  value,
  onPick,
}: Omit<SupplierSheetProps, 'open' | 'onOpenChange'>) {
  const [typed, setTyped] = useState('');
  const name = typed.trim();
  const list = useSupplierList(useDebouncedValue(typed, 250));
  const create = useCreateSupplier();
  const canCreate = usePermission('purchases.manage');

  // Who is no longer bought from is offered only where it was chosen before.
  const suppliers = (list.data?.items ?? []).filter(({ id, isActive }) => isActive || id === value);
  const isKnown = suppliers.some((each) => each.name.toLowerCase() === name.toLowerCase());
  const offersNew = canCreate && name !== '' && !isKnown;

  function createNamed() {
    create.mutate(
      { name: name.slice(0, 120) },
      {
        onSuccess(supplier) {
          onPick(supplier);
          toast.success(`"${supplier.name}" cadastrado`, {
            description: 'Complete CNPJ e contato quando quiser, em Fornecedores.',
          });
        },
      },
    );
  }

  return (
    <div id={listId} className="grid gap-3">
      <SearchInput value={typed} onChange={setTyped} placeholder="Nome, CNPJ ou cidade" />
      <ReadList list={list} what="os fornecedores" flush skeleton={<ListSkeleton rows={4} />}>
        {() => (
          <>
            <ListGroup inset className="empty:hidden">
              {value && <ListItem title="Sem fornecedor" onClick={() => onPick(null)} />}
              {suppliers.map((supplier) => (
                <ListItem
                  key={supplier.id}
                  title={supplier.name}
                  subtitle={detailsOf(supplier)}
                  chevron={false}
                  trailing={
                    supplier.id === value && (
                      <Check aria-label="Escolhido" className="size-4 text-primary-strong" />
                    )
                  }
                  onClick={() => onPick(supplier)}
                />
              ))}
              {offersNew && (
                <ListItem
                  leading={<Plus />}
                  title={`Cadastrar "${name}"`}
                  chevron={false}
                  disabled={create.isPending}
                  onClick={createNamed}
                />
              )}
            </ListGroup>
            {suppliers.length === 0 && !offersNew && (
              <EmptyState compact title="Nenhum fornecedor encontrado" />
            )}
          </>
        )}
      </ReadList>
    </div>
  );
}

function detailsOf({ documentFormatted, city, state }: Supplier): string {
  const place = [city, state].filter(Boolean).join(' - ');
  return [documentFormatted, place].filter(Boolean).join(' · ');
}
