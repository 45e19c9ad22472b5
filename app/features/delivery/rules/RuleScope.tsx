/*
 * Lets the user choose where a shipping rule applies. `RuleScope` shows a chip for each kind of
 * scope and, below them, the editor for the one selected. The rule itself lives in the parent: the
 * editors build a new list or value and send it through `onChange`, never altering the one they
 * received. Only the city editor has state of its own, for the name and state that are not yet
 * added.
 */
import {
  brazilianStates,
  countLabel,
  deliveryLimits,
  type FieldMessages,
  isStateCode,
  normalizeSearch,
  normalizeUf,
  type ShippingRule,
  type StateRegion,
  stateCodes,
} from '@torvi/contracts';
import { Button, CepInput, Chip, DecimalInput, Field, IconButton, Input, Select } from '@torvi/ui';
import { type KeyboardEvent, useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import Plus from '~icons/ph/plus-bold';
import Trash from '~icons/ph/trash';

interface ScopeProps {
  rule: ShippingRule;
  /**
   * Takes just the changed fields, but a list among them must be complete: the editors send all
   * states, cities or ranges, not the single item that changed.
   */
  onChange: (changes: Partial<ShippingRule>) => void;
  /**
   * Messages by field name. A postal code range has its own key with its position, such as
   * `cepRanges.0` for the first one, while `cepRanges` is for the list as a whole.
   */
  faults: FieldMessages;
}

/**
 * The order here is the order of the chips.
 */
const scopes = [
  { value: 'all', label: 'Todo o Brasil' },
  { value: 'states', label: 'Estados' },
  { value: 'cities', label: 'Cidades' },
  { value: 'cep_ranges', label: 'Faixas de CEP' },
  { value: 'radius', label: 'Raio da loja' },
] as const;

/** Which customers a rule is for. What was chosen for another scope stays there. */
export function RuleScope({ rule, onChange, faults }: ScopeProps) {
  // Each of the five scopes has one branch below. A scope added to the chips needs a branch too,
  // or nothing appears under it when selected.
  const { scope } = rule;
  return (
    <fieldset className="grid min-w-0 gap-2.5">
      <legend className="mb-2 font-medium text-label">Onde vale</legend>
      <div className="flex flex-wrap gap-2">
        {scopes.map(({ value, label }) => (
          <Chip
            key={value}
            aria-pressed={scope === value}
            selected={scope === value}
            onClick={() => onChange({ scope: value })}
          >
            {label}
          </Chip>
        ))}
      </div>
      {scope === 'all' && (
        <p className="text-caption text-ink-3">Vale para qualquer CEP do Brasil.</p>
      )}
      {scope === 'states' && <StatePicker rule={rule} onChange={onChange} faults={faults} />}
      {scope === 'cities' && <CityPicker rule={rule} onChange={onChange} faults={faults} />}
      {scope === 'cep_ranges' && <CepRanges rule={rule} onChange={onChange} faults={faults} />}
      {scope === 'radius' && (
        <Field
          label="Raio a partir da loja"
          hint="Usa os km de rua estimados da loja até o cliente. Só vale quando o CEP do cliente localiza a rua."
          error={faults['radiusKm']}
        >
          {(control) => (
            <DecimalInput
              {...control}
              allowEmpty
              suffix="km"
              decimals={1}
              max={deliveryLimits.ruleRadiusKm.max}
              value={rule.radiusKm}
              onChange={(radiusKm) => onChange({ radiusKm })}
            />
          )}
        </Field>
      )}
    </fieldset>
  );
}

/**
 * Renders nothing while there is no message. The alert role lets screen readers announce the text
 * when it appears, without moving the focus.
 */
function Fault({ children }: { children: string | undefined }) {
  return (
    children && (
      <p role="alert" className="font-medium text-caption text-danger">
        {children}
      </p>
    )
  );
}

// States ------------------------------------------------------------------------------------------------

const regions: readonly (readonly [StateRegion, string])[] = [
  ['N', 'Norte'],
  ['NE', 'Nordeste'],
  ['CO', 'Centro-Oeste'],
  ['SE', 'Sudeste'],
  ['S', 'Sul'],
];

/**
 * Shows the states by region, with chips to toggle one state and a link to toggle the whole
 * region. Both work out the next full list and pass it to `choose`.
 */
function StatePicker({ rule: { states }, onChange, faults }: ScopeProps) {
  // The one way out for new selections. The `Set` removes states that were already chosen when a
  // whole region is added, and sorting makes the result independent of the order of clicks. It
  // sorts a fresh array, so the list in the props is not changed in place.
  const choose = (chosen: readonly string[]) => onChange({ states: [...new Set(chosen)].sort() });
  return (
    <>
      {regions.map(([region, label]) => {
        // Widened to `string[]` because `includes` on a list of literal codes would not accept the
        // plain strings in `states`.
        const codes: string[] = stateCodes.filter((uf) => brazilianStates[uf].region === region);
        // Decides what the region link does: remove the region if it is complete, otherwise add
        // what is missing. With PR and SP chosen, "Sul" is incomplete, so a click adds its codes
        // and gives PR, RS, SC, SP. A second click removes the region and leaves SP.
        const isWhole = codes.every((uf) => states.includes(uf));
        const others = states.filter((uf) => !codes.includes(uf));
        return (
          <div key={region} className="grid gap-1.5">
            <p className="flex items-center justify-between text-label">
              {label}
              <Button
                variant="link"
                size="sm"
                aria-label={`${isWhole ? 'Tirar' : 'Marcar'} todos: ${label}`}
                onClick={() => choose(isWhole ? others : [...states, ...codes])}
              >
                {isWhole ? 'Tirar todos' : 'Marcar todos'}
              </Button>
            </p>
            <div className="flex flex-wrap gap-1.5">
              {codes.map((uf) => {
                // Drives both the look of the chip and its click: a chosen state is filtered out,
                // another is appended and then put in order by `choose`.
                const isChosen = states.includes(uf);
                return (
                  <Chip
                    key={uf}
                    size="sm"
                    aria-pressed={isChosen}
                    selected={isChosen}
                    onClick={() =>
                      choose(isChosen ? states.filter((each) => each !== uf) : [...states, uf])
                    }
                  >
                    {uf}
                  </Chip>
                );
              })}
            </div>
          </div>
        );
      })}
      <Fault>{faults['states']}</Fault>
      <p className="text-caption text-ink-3">
        {countLabel(states.length, 'estado escolhido.', 'estados escolhidos.')}
      </p>
    </>
  );
}

// Cities ------------------------------------------------------------------------------------------------

function CityPicker({ rule: { cities }, onChange, faults }: ScopeProps) {
  const { company } = useMe();
  // May be missing. The shortcut that adds the store's city appears only when both city and state
  // are known and the city is not in the list yet.
  const storeUf = normalizeUf(company.state);
  const storeCity = company.city?.trim();
  // Text not yet added. It is not part of the rule, so applying the rule without adding it leaves
  // this city out.
  const [typed, setTyped] = useState('');
  // The store's state is just the starting value, with SP when there is none. It stays as selected
  // after a city is added, so several cities of one state can be entered in a row.
  const [uf, setUf] = useState<string>(storeUf ?? 'SP');

  // Names are compared in normalized form, so two spellings that normalize alike count as one
  // city. The state must match too, which allows cities of the same name in different states.
  const isKnown = (city: string, state: string) =>
    cities.some(
      (each) => each.state === state && normalizeSearch(each.city) === normalizeSearch(city),
    );

  // Adds a city and returns whether it was accepted. It serves both the typed name and the
  // shortcut for the store's city, so both get the same checks.
  function add(name: string, state: string): boolean {
    // Inner runs of spaces become one: "  Aparecida   de Goiânia " is stored as "Aparecida de
    // Goiânia".
    const city = name.trim().replace(/\s+/g, ' ');
    // Runs on the tidied name, so text made of spaces alone counts as empty. The state arrives as
    // a plain string and is checked before it enters the rule.
    if (!city || !isStateCode(state) || isKnown(city, state)) return false;
    onChange({ cities: [...cities, { city, state }] });
    return true;
  }
  // Clears the field only if the city was added. A duplicate stays in the field, where the user
  // can correct it.
  const addTyped = () => void (add(typed, uf) && setTyped(''));

  // Makes Enter in the city field act like the add button. The button is disabled for blank text,
  // but this path is not and relies on `add` to refuse it.
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter') return;
    // Without this, Enter would also submit a form around the field. It comes before the attempt
    // to add, so a refused name does not submit either.
    event.preventDefault();
    addTyped();
  }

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
        <Field label="Cidade">
          {(control) => (
            <Input
              {...control}
              maxLength={80}
              placeholder="Ex.: Aparecida de Goiânia"
              value={typed}
              onChange={({ target }) => setTyped(target.value)}
              onKeyDown={onKeyDown}
            />
          )}
        </Field>
        <Field label="UF">
          {(control) => (
            <Select {...control} value={uf} onChange={({ target }) => setUf(target.value)}>
              {stateCodes.map((code) => (
                <option key={code}>{code}</option>
              ))}
            </Select>
          )}
        </Field>
        <Button
          variant="soft"
          disabled={!typed.trim()}
          onClick={addTyped}
          className="max-sm:col-span-2"
        >
          Adicionar
        </Button>
      </div>
      {storeCity && storeUf && !isKnown(storeCity, storeUf) && (
        <Button
          variant="link"
          size="sm"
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

// Postal codes ------------------------------------------------------------------------------------------

function CepRanges({ rule: { cepRanges }, onChange, faults }: ScopeProps) {
  // Ranges have no id, so a range is addressed by its place in the list. The changes are spread
  // over the range, so editing `to` at index 1 keeps its `from`, and the range at index 0 passes
  // through as it is.
  const changeRange = (index: number, changes: Partial<(typeof cepRanges)[number]>) =>
    onChange({
      cepRanges: cepRanges.map((range, place) =>
        place === index ? { ...range, ...changes } : range,
      ),
    });

  return (
    <>
      {cepRanges.map(({ from, to }, index) => {
        // The key uses the current position, so the messages must be worked out from the same list
        // that is drawn here. After a removal, later ranges move up one place and look up a
        // different key.
        const fault = faults[`cepRanges.${index}`];
        // One message covers the pair, so both inputs are marked. Without a message the value is
        // undefined and neither input is flagged.
        const isAtFault = { 'aria-invalid': fault ? (true as const) : undefined };
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a range is nothing but its place
          <div key={index} className="grid gap-1">
            <div className="flex items-center gap-2">
              <CepInput
                {...isAtFault}
                aria-label={`Faixa ${index + 1}: CEP inicial`}
                autoComplete="off"
                placeholder="74000-000"
                value={from}
                onChange={(cep) => changeRange(index, { from: cep })}
              />
              <span className="text-ink-3 text-label">até</span>
              <CepInput
                {...isAtFault}
                aria-label={`Faixa ${index + 1}: CEP final`}
                autoComplete="off"
                placeholder="74999-999"
                value={to}
                onChange={(cep) => changeRange(index, { to: cep })}
              />
              <IconButton
                aria-label={`Remover faixa ${index + 1}`}
                onClick={() =>
                  onChange({ cepRanges: cepRanges.filter((_, place) => place !== index) })
                }
              >
                <Trash />
              </IconButton>
            </div>
            <Fault>{fault}</Fault>
          </div>
        );
      })}
      <Button
        variant="soft"
        size="sm"
        leftIcon={<Plus />}
        className="justify-self-start"
        disabled={cepRanges.length >= deliveryLimits.ruleCepRanges}
        onClick={() => onChange({ cepRanges: [...cepRanges, { from: '', to: '' }] })}
      >
        Adicionar faixa de CEP
      </Button>
      <Fault>{faults['cepRanges']}</Fault>
      <p className="text-caption text-ink-3">
        Os dois CEPs entram na faixa. Ex.: 74000-000 até 74899-999 pega boa parte de Goiânia.
      </p>
    </>
  );
}
