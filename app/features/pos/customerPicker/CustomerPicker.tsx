import type { Customer } from '@torvi/contracts';
import { Button, Sheet, useDebouncedValue } from '@torvi/ui';
import { useId, useRef, useState } from 'react';
import { ApiError, errorMessage } from '#core/api/errors.ts';
import { useSaveCustomer } from '#features/customers/api/customers.ts';
import { useCustomerSearch } from '#features/customers/api/useCustomerSearch.ts';
import type { CartCustomer } from '../cart/sale.ts';
import { useStillOpen } from '../shared/useStillOpen.ts';
import { CustomerSearch } from './CustomerSearch.tsx';
import { NewCustomerForm } from './NewCustomerForm.tsx';
import { draftFromSearch, emptyDraft } from './newCustomerDraft.ts';

interface CustomerPickerProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  selected?: CartCustomer | null | undefined;
  /** Null takes the customer off the sale. */
  onSelect: (customer: CartCustomer | null) => void;
}

/** Finds the customer of a sale, or registers a new one on the spot. */
export function CustomerPicker({ open, onOpenChange, selected, onSelect }: CustomerPickerProps) {
  const [search, setSearch] = useState('');
  const [isCreating, setIsCreating] = useState(false);
  const [draft, setDraft] = useState(emptyDraft);
  const [error, setError] = useState('');
  const results = useCustomerSearch(useDebouncedValue(search, 250), { enabled: open });
  const save = useSaveCustomer();
  const stillOpen = useStillOpen(open);
  const firstField = useRef<HTMLInputElement>(null);
  const formId = useId();

  function startCreating() {
    setDraft(draftFromSearch(search, draft));
    setError('');
    setIsCreating(true);
  }

  function startAfresh() {
    setIsCreating(false);
    setSearch('');
    setDraft(emptyDraft);
  }

  function pick({ id, name, phone, balanceCents }: Customer) {
    onSelect({ id, name, phone, balanceCents });
    onOpenChange(false);
    startAfresh();
  }

  function create() {
    const isStillOpen = stillOpen();
    setError('');
    save.mutate(
      { name: draft.name, phone: draft.phone || null },
      {
        onSuccess(customer) {
          // Whoever closed the sheet meanwhile may be serving the next customer.
          if (isStillOpen()) pick(customer);
          else setDraft((now) => (now === draft ? emptyDraft : now));
        },
        onError(failure) {
          const existing = results.data?.items.find(({ id }) => id === existingIdOf(failure));
          if (existing && isStillOpen()) pick(existing);
          else setError(errorMessage(failure, 'Erro ao cadastrar'));
        },
      },
    );
  }

  function removeCustomer() {
    onSelect(null);
    onOpenChange(false);
  }

  const createButtons = (
    <div className="flex w-full gap-2">
      <Button variant="outline" size="lg" onClick={() => setIsCreating(false)}>
        Voltar
      </Button>
      <Button
        type="submit"
        form={formId}
        size="lg"
        className="flex-1"
        disabled={draft.name.trim().length < 2}
        loading={save.isPending}
      >
        Salvar e usar
      </Button>
    </div>
  );
  const removeButton = selected && (
    <Button variant="danger-ghost" block onClick={removeCustomer}>
      Remover cliente da venda
    </Button>
  );

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title={isCreating ? 'Novo cliente' : 'Cliente da venda'}
      initialFocus={firstField}
      footer={isCreating ? createButtons : removeButton}
    >
      {isCreating ? (
        <NewCustomerForm
          formId={formId}
          nameField={firstField}
          draft={draft}
          onChange={setDraft}
          error={error}
          isSaving={save.isPending}
          onSubmit={create}
        />
      ) : (
        <CustomerSearch
          field={firstField}
          text={search}
          onTextChange={setSearch}
          results={results}
          selectedId={selected?.id}
          onPick={pick}
          onCreate={startCreating}
        />
      )}
    </Sheet>
  );
}

/** The customer who has the phone already. */
function existingIdOf(failure: Error): unknown {
  return failure instanceof ApiError && failure.code === 'CONFLICT'
    ? failure.details?.['existingId']
    : undefined;
}
