import type { Customer } from '@torvi/contracts';
import {
  Button,
  ListGroup,
  ListSkeleton,
  moveWithArrows,
  SearchInput,
  useOnlineStatus,
} from '@torvi/ui';
import { type KeyboardEvent, type RefObject, useRef } from 'react';
import type { useCustomerSearch } from '#core/customers/useCustomerSearch.ts';
import { ReadList } from '#core/page/ReadList.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { usePermission } from '#core/session/usePermission.ts';
import UserPlus from '~icons/ph/user-plus';
import { CustomerRow } from './CustomerRow.tsx';

interface CustomerSearchProps extends CustomerResultsProps {
  field: RefObject<HTMLInputElement | null>;
  onTextChange: (text: string) => void;
  onEnter: () => void;
  onCreate: () => void;
}

interface CustomerResultsProps {
  text: string;
  results: ReturnType<typeof useCustomerSearch>;
  selectedId: string | undefined;
  onPick: (customer: Customer) => void;
}

export function CustomerSearch({
  field,
  onTextChange,
  onEnter,
  onCreate,
  ...results
}: CustomerSearchProps) {
  const mayCreate = usePermission('customers.manage');
  const list = useRef<HTMLElement>(null);

  function handleKeys(event: KeyboardEvent) {
    if (event.key === 'Enter') onEnter();
    if (event.key !== 'ArrowDown') return;
    event.preventDefault();
    list.current?.querySelector('button')?.focus();
  }

  return (
    // The minimum height keeps the search field in place when the number of results changes.
    <div className="grid min-h-[76dvh] grid-cols-1 content-start gap-3">
      <SearchInput
        ref={field}
        autoFocus
        placeholder="Nome, telefone ou CPF"
        value={results.text}
        onChange={onTextChange}
        onKeyDown={handleKeys}
      />
      {mayCreate && (
        <Button variant="soft" block leftIcon={<UserPlus />} onClick={onCreate}>
          Cadastrar novo cliente
        </Button>
      )}
      <section ref={list} aria-label="Clientes" onKeyDown={moveWithArrows}>
        <CustomerResults {...results} />
      </section>
    </div>
  );
}

function CustomerResults({ text, results, selectedId, onPick }: CustomerResultsProps) {
  const isOnline = useOnlineStatus();
  useAnnounceResultCount(text.trim(), results.data?.total, results.data?.isSimilar);
  return (
    <ReadList
      list={results}
      what={isOnline ? 'os clientes' : 'os clientes (sem internet)'}
      skeleton={<ListSkeleton rows={4} />}
      empty={
        <p className="py-8 text-center text-label text-ink-2">
          {text.trim() ? 'Nenhum cliente encontrado.' : 'Nenhum cliente cadastrado ainda.'}
        </p>
      }
    >
      {(customers) => (
        <ListGroup inset>
          {customers.map((customer) => (
            <CustomerRow
              key={customer.id}
              customer={customer}
              isSelected={customer.id === selectedId}
              onPick={onPick}
            />
          ))}
        </ListGroup>
      )}
    </ReadList>
  );
}
