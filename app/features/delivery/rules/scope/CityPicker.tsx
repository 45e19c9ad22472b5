/*
 * Edits the cities of a rule as chips, with a text field and a state list for adding more. The
 * chosen cities live in the rule, while the text and state being entered are local until they are
 * added. Typed cities and the shortcut for the store's own city both go through add, which keeps
 * out duplicates and enforces the limit.
 */
import {
  deliveryLimits,
  isStateCode,
  normalizeSearch,
  normalizeUf,
  stateCodes,
} from '@torvi/contracts';
import { Button, Chip, Fault, InputField, SelectField } from '@torvi/ui';
import { type KeyboardEvent, useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import type { ScopeProps } from './ScopeProps.ts';

export function CityPicker({ rule: { cities }, onChange, faults }: ScopeProps) {
  const { company } = useMe();
  const storeUf = normalizeUf(company.state);
  const storeCity = company.city?.trim();
  const [typed, setTyped] = useState('');
  // Starts with the store's state, as customers in the same state are a likely choice, and with SP
  // if the store has none.
  const [uf, setUf] = useState<string>(storeUf ?? 'SP');
  const isFull = cities.length >= deliveryLimits.ruleCities;

  // Normalizes both names before comparing them, so spelling variants count as one city. The state
  // must match too, because different states can have cities of the same name.
  const isKnown = (city: string, state: string) =>
    cities.some(
      (each) => each.state === state && normalizeSearch(each.city) === normalizeSearch(city),
    );

  // Returns whether the city was added, so that the caller knows if the typed text may be cleared.
  function add(name: string, state: string): boolean {
    // Collapses inner spaces as well, so "Aparecida   de Goiânia" is stored with single spaces.
    const city = name.trim().replace(/\s+/g, ' ');
    // The limit is checked here too, since the Enter key gets past the disabled button.
    // isStateCode also narrows the plain string from the select to a state code.
    if (isFull || !city || !isStateCode(state) || isKnown(city, state)) return false;
    onChange({ cities: [...cities, { city, state }] });
    return true;
  }
  // Text that was refused, for example a duplicate, stays in the field for the user to correct.
  const addTyped = () => void (add(typed, uf) && setTyped(''));

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter') return;
    // Enter in a text field would otherwise submit a surrounding form.
    event.preventDefault();
    addTyped();
  }

  // City and state together serve as the key of a chip, which relies on add refusing duplicates.
  return (
    <>
      {cities.length > 0 && (
        <div className="flex flex-wrap gap-1.5">
          {cities.map(({ city, state }) => (
            <Chip
              key={`${city}/${state}`}
              onRemove={() =>
                onChange({
                  cities: cities.filter((each) => each.city !== city || each.state !== state),
                })
              }
              removeLabel={`Tirar ${city}`}
            >
              {city}/{state}
            </Chip>
          ))}
        </div>
      )}
      <div className="grid grid-cols-[minmax(0,1fr)_5.5rem] items-end gap-2 sm:grid-cols-[minmax(0,1fr)_5.5rem_auto]">
        <InputField
          label="Cidade"
          maxLength={deliveryLimits.nameLength}
          placeholder="Ex.: Aparecida de Goiânia"
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
          onKeyDown={onKeyDown}
        />
        <SelectField label="UF" value={uf} onChange={({ target }) => setUf(target.value)}>
          {stateCodes.map((code) => (
            <option key={code}>{code}</option>
          ))}
        </SelectField>
        <Button
          variant="soft"
          disabled={isFull || !typed.trim()}
          onClick={addTyped}
          className="max-sm:col-span-2"
        >
          Adicionar
        </Button>
      </div>
      {!isFull && storeCity && storeUf && !isKnown(storeCity, storeUf) && (
        <Button
          variant="link"
          className="justify-self-start"
          onClick={() => add(storeCity, storeUf)}
        >
          Adicionar a cidade da loja ({storeCity}/{storeUf})
        </Button>
      )}
      <Fault>{faults['cities']}</Fault>
      <p className="text-caption text-ink-3">
        O nome da cidade não diferencia maiúsculas nem acentos.
      </p>
    </>
  );
}
