import { useEffect, useRef, useState } from 'react';
import type { Form, FormDraft } from '../form/useForm.ts';
import { type AddressWithCep, type CepOutcome, useAddressLookup } from './useAddressLookup.ts';

export type CepSearch = 'idle' | 'running' | CepOutcome;

export type FormWithCep = Pick<Form<AddressWithCep>, 'values' | 'saved' | 'get' | 'set'>;

/**
 * The CEP of a form, which brings the rest of the address along. A CEP that the address belongs to already is
 * not looked up again: what was corrected by hand stays.
 */
export function useCepField(form: FormWithCep, onFound: () => void) {
  const [search, setSearch] = useState<CepSearch>('idle');
  /** The CEP that the address in the form belongs to. */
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
  // Once changes were given up or saved. The street may be edited before the CEP is.
  useEffect(settleSaved);

  function change(zipCode: string) {
    form.set({ zipCode });
    settleSaved();
    const isNew = zipCode.length === 8 && zipCode !== settled.current;
    // Also ends the search for the CEP before.
    lookUp({ ...form.get().values, zipCode: isNew ? zipCode : '' });
    if (isNew) setSearch('running');
    else if (search === 'running') setSearch('idle');
  }

  return { search: hasSavedAddress(form) ? 'idle' : search, change };
}

const addressFields = ['zipCode', 'street', 'district', 'city', 'state'] as const;

const hasSavedAddress = ({ values, saved }: FormDraft<AddressWithCep>) =>
  addressFields.every((field) => values[field] === saved[field]);
