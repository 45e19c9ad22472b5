import { useEffect, useRef, useState } from 'react';
import type { Form, FormDraft } from '../form/useForm.ts';
import { type AddressWithCep, type CepOutcome, useAddressLookup } from './useAddressLookup.ts';

export type CepSearch = 'idle' | 'running' | CepOutcome;

export type FormWithCep = Pick<Form<AddressWithCep>, 'values' | 'saved' | 'get' | 'set'>;

/**
 * Manages a form's CEP field, which fills in the rest of the address. The CEP of the current address isn't searched
 * again, because the result would replace the user's corrections.
 */
export function useCepField(form: FormWithCep, onFound: () => void) {
  const [search, setSearch] = useState<CepSearch>('idle');
  /**
   * CEP that the current street and city belong to. While the user types another CEP, the field already differs from
   * this value.
   */
  const settled = useRef(form.values.zipCode);
  const lookUp = useAddressLookup<AddressWithCep>((change) => form.set(change(form.get().values)), {
    onEnd(outcome, cep) {
      if (outcome !== 'failed') settled.current = cep;
      setSearch(outcome);
      if (outcome === 'found' && form.get().values.zipCode === cep) onFound();
    },
  });

  function settleSaved() {
    const draft = form.get();
    if (hasSavedAddress(draft)) settled.current = draft.saved.zipCode;
  }
  // Runs after every render, because saving or resetting the form may change the saved address.
  useEffect(settleSaved);

  function change(zipCode: string) {
    form.set({ zipCode });
    settleSaved();
    const isNew = zipCode.length === 8 && zipCode !== settled.current;
    // An empty CEP starts no search, but cancels the previous one.
    lookUp({ ...form.get().values, zipCode: isNew ? zipCode : '' });
    if (isNew) setSearch('running');
    else if (search === 'running') setSearch('idle');
  }

  return { search: hasSavedAddress(form) ? 'idle' : search, change };
}

const addressFields = ['zipCode', 'street', 'district', 'city', 'state'] as const;

const hasSavedAddress = ({ values, saved }: FormDraft<AddressWithCep>) =>
  addressFields.every((field) => values[field] === saved[field]);
