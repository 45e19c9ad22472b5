import type { Customer, PagedList } from '@torvi/contracts';
import {
  Button,
  ListGroup,
  ListSkeleton,
  moveWithArrows,
  SearchInput,
  useOnlineStatus,
} from '@torvi/ui';
import { type KeyboardEvent, type RefObject, useRef } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import UserPlus from '~icons/ph/user-plus';
import { CustomerRow } from './CustomerRow.tsx';

interface CustomerSearchProps extends CustomerResultsProps {
  field: RefObject<HTMLInputElement | null>;
  onTextChange: (text: string) => void;
  onCreate: () => void;
}

interface CustomerResultsProps {
  text: string;
  results: { data: PagedList<Customer> | undefined; isPending: boolean };
  selectedId: string | undefined;
  onPick: (customer: Customer) => void;
}

export function CustomerSearch({ field, onTextChange, onCreate, ...results }: CustomerSearchProps) {
  const mayCreate = usePermission('customers.manage');
  const list = useRef<HTMLElement>(null);

  function enterList(event: KeyboardEvent) {
    if (event.key !== 'ArrowDown') return;
    event.preventDefault();
    list.current?.querySelector('button')?.focus();
  }

  return (
    // The field must not move while the results under it come and go.
    <div className="grid min-h-[76dvh] grid-cols-1 content-start gap-3">
      <SearchInput
        ref={field}
        autoFocus
        maxLength={100}
        placeholder="Nome, telefone ou CPF"
        value={results.text}
        onChange={onTextChange}
        onKeyDown={enterList}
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
  if (results.isPending) {
    return (
      <ListGroup inset>
        <ListSkeleton rows={4} />
      </ListGroup>
    );
  }

  if (!results.data) {
    return (
      <Remark>{`Não foi possível carregar os clientes${isOnline ? '' : ' (sem internet)'}.`}</Remark>
    );
  }
  const { items } = results.data;
  if (items.length === 0) {
    return (
      <Remark>
        {text.trim() ? 'Nenhum cliente encontrado.' : 'Nenhum cliente cadastrado ainda.'}
      </Remark>
    );
  }
  return (
    <ListGroup inset>
      {items.map((customer) => (
        <CustomerRow
          key={customer.id}
          customer={customer}
          isSelected={customer.id === selectedId}
          onPick={onPick}
        />
      ))}
    </ListGroup>
  );
}

function Remark({ children }: { children: string }) {
  return (
    <p role="status" className="py-8 text-center text-label text-ink-2">
      {children}
    </p>
  );
}
