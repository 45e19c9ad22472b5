/*
 * Edits the postal code ranges of a rule as rows with two inputs and a remove button. The
 * component keeps no state: typing, adding and removing each send a new cepRanges array through
 * onChange, and the rows follow from the rule that comes back. Ranges have no id, so rows, changes
 * and error messages all refer to a range by its index.
 */
import { deliveryLimits } from '@torvi/contracts';
import { Button, CepInput, Fault, IconButton } from '@torvi/ui';
import Plus from '~icons/ph/plus-bold';
import Trash from '~icons/ph/trash';
import type { ScopeProps } from './ScopeProps.ts';

export function CepRanges({ rule: { cepRanges }, onChange, faults }: ScopeProps) {
  // Builds a new array in which only the range at this index is copied and changed, so typing a
  // first CEP leaves the last one as it was.
  const changeRange = (index: number, changes: Partial<(typeof cepRanges)[number]>) =>
    onChange({
      cepRanges: cepRanges.map((range, place) =>
        place === index ? { ...range, ...changes } : range,
      ),
    });

  // The two headings appear above the first row only and are hidden from screen readers, because
  // the inputs carry their own labels with the row number. A new range starts with both ends
  // blank, which checkRule reports until they are filled in. A message about the list as a whole,
  // such as having no range, shows below the add button.
  return (
    <>
      <ul className="grid gap-2.5 empty:hidden">
        {cepRanges.map(({ from, to }, index) => {
          // Uses the same path as checkRule, so "cepRanges.1" belongs to the second row.
          const fault = faults[`cepRanges.${index}`];
          // One message covers both ends, so both inputs are marked. Undefined makes React leave
          // the attribute out when there is no fault.
          const isAtFault = { 'aria-invalid': fault ? (true as const) : undefined };
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: a range is nothing but its place
            <li key={index} data-row-name={`Faixa ${index + 1}`} className="grid gap-1">
              <div className="grid grid-cols-[1fr_auto_1fr_auto] items-center gap-x-2 gap-y-1.5">
                {index === 0 &&
                  ['Do CEP', 'Até o CEP'].map((label) => (
                    <span
                      key={label}
                      aria-hidden="true"
                      className="col-span-2 font-medium text-label"
                    >
                      {label}
                    </span>
                  ))}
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
                  // The key changes with each removal, so that React creates new buttons. Otherwise the focus would
                  // move to the next range's button, and pressing Enter again would remove that range too.
                  key={cepRanges.length}
                  aria-label={`Remover faixa ${index + 1}`}
                  onClick={() =>
                    onChange({ cepRanges: cepRanges.filter((_, place) => place !== index) })
                  }
                >
                  <Trash />
                </IconButton>
              </div>
              <Fault>{fault}</Fault>
            </li>
          );
        })}
      </ul>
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
