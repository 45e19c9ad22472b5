import { useQueryClient } from '@tanstack/react-query';
import type { Customer } from '@torvi/contracts';
import { Button, remountOnOpen, Sheet, toast, useDebouncedValue, useStillOpen } from '@torvi/ui';
import { useId, useRef, useState } from 'react';
import { ApiError, takeErrorMessage } from '#core/api/errors.ts';
import { hasTypedWords } from '#core/customers/search.ts';
import { customersQuery, useCustomerSearch } from '#core/customers/useCustomerSearch.ts';
import { useForm } from '#core/form/useForm.ts';
import { useSaveCustomer } from '#features/customers/api/customers.ts';
import type { CartCustomer } from '../cart/sale.ts';
import { CustomerSearch } from './CustomerSearch.tsx';
import { NewCustomerForm } from './NewCustomerForm.tsx';
import { draftFromSearch, emptyDraft, type NewCustomerDraft } from './newCustomerDraft.ts';

interface CustomerPickerProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  selected?: CartCustomer | null | undefined;
  /** Called with null to remove the customer from the sale. */
  onSelect: (customer: CartCustomer | null) => void;
}

export const CustomerPicker = remountOnOpen(
  ({ open, onOpenChange, selected, onSelect }: CustomerPickerProps) => {
    const [search, setSearch] = useState('');
    const [isCreating, setIsCreating] = useState(false);
    const form = useForm(() => emptyDraft);
    const results = useCustomerSearch(useDebouncedValue(search, 250), { enabled: open });
    const cache = useQueryClient();
    const save = useSaveCustomer();
    const isStillOpen = useStillOpen();
    const firstField = useRef<HTMLInputElement>(null);
    const formId = useId();

    function startCreating() {
      const draft = draftFromSearch(search, form.values);
      // The request for the previous customer may still be running. After `reset`, the new form doesn't wait for it.
      if (draft !== form.values) save.reset();
      form.restart(draft);
      setIsCreating(true);
    }

    function pick({ id, name, phone, balanceCents, ...customer }: Customer) {
      const { allowCredit, creditLimitCents } = customer;
      const { zipCode, street, number, complement, district, city, state } = customer;
      const home = { zipCode, street, number, complement, district, city, state };
      const address = { ...home, reference: null, zoneId: null };
      onSelect({ id, name, phone, balanceCents, allowCredit, creditLimitCents, address });
      onOpenChange(false);
    }

    /**
     * Chooses the customer if the search finds exactly one, and her name has the typed words. Waits for the results, but
     * does nothing if the text changes or the sheet closes in the meantime.
     */
    async function pickOnlyHit() {
      const field = firstField.current;
      if (search.trim() === '') return;
      // The error is ignored here, because the result list shows it.
      const found = await cache.fetchQuery(customersQuery(search)).catch(() => undefined);
      const [hit, ...others] = found?.items ?? [];
      const isAsked = isStillOpen() && field?.isConnected && field.value === search;
      if (!hit || others.length > 0 || found?.isSimilar || !isAsked) return;
      if (hasTypedWords(hit.name, search)) pick(hit);
    }

    /** Tells whether the form is still open. If it isn't, the user may already be serving another customer. */
    const isStillWanted = () => isStillOpen() && document.getElementById(formId) !== null;

    function create({ name, phone }: NewCustomerDraft) {
      save.mutate(
        { name, phone: phone || null },
        {
          onSuccess(customer) {
            if (isStillWanted()) pick(customer);
          },
          onError(failure) {
            const existing = results.data?.items.find(({ id }) => id === existingIdOf(failure));
            if (existing && isStillWanted()) {
              toast.warning(takeErrorMessage(failure), {
                description: 'A venda ficou com este cadastro.',
              });
              pick(existing);
            } else form.refuse(failure, 'phone');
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
          disabled={form.values.name.trim().length < 2}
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
            form={form}
            isSaving={save.isPending}
            onSubmit={form.submit(create)}
          />
        ) : (
          <CustomerSearch
            field={firstField}
            text={search}
            onTextChange={setSearch}
            results={results}
            selectedId={selected?.id}
            onPick={pick}
            onEnter={() => void pickOnlyHit()}
            onCreate={startCreating}
          />
        )}
      </Sheet>
    );
  },
);

/**
 * Returns the id of the customer who already has this phone number. Undefined: the request failed for another reason.
 */
function existingIdOf(failure: Error): unknown {
  return failure instanceof ApiError && failure.code === 'CONFLICT'
    ? failure.details?.['existingId']
    : undefined;
}
