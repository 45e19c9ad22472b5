/*
 * Lets the user choose states one by one or a whole region at once. The chips are grouped by
 * region, but the rule stores one flat list of codes. Every change goes through choose, which
 * receives the full new selection and tidies it before passing it on.
 */
import { brazilianStates, countLabel, type StateRegion, stateCodes } from '@torvi/contracts';
import { Button, Chip, Fault } from '@torvi/ui';
import type { ScopeProps } from './ScopeProps.ts';

const regions: readonly (readonly [StateRegion, string])[] = [
  ['N', 'Norte'],
  ['NE', 'Nordeste'],
  ['CO', 'Centro-Oeste'],
  ['SE', 'Sudeste'],
  ['S', 'Sul'],
];

export function StatePicker({ rule: { states }, onChange, faults }: ScopeProps) {
  // Adding a region that is partly chosen repeats some codes, and the Set drops the repeats.
  // Sorting makes the result independent of the order of clicks: GO plus the whole Centro-Oeste
  // gives DF, GO, MS, MT.
  const choose = (chosen: readonly string[]) => onChange({ states: [...new Set(chosen)].sort() });
  return (
    <>
      {regions.map(([region, label]) => {
        const codes: string[] = stateCodes.filter((uf) => brazilianStates[uf].region === region);
        // Decides whether the region's button adds or removes. A partly chosen region is completed
        // first, and only a full one is cleared.
        const isWhole = codes.every((uf) => states.includes(uf));
        // What remains when this region is cleared, so choices in other regions are kept.
        const others = states.filter((uf) => !codes.includes(uf));
        return (
          <div key={region} className="grid gap-1.5">
            <p className="flex items-center justify-between text-label">
              {label}
              <Button
                variant="link"
                aria-label={`${isWhole ? 'Tirar' : 'Marcar'} todos: ${label}`}
                onClick={() => choose(isWhole ? others : [...states, ...codes])}
              >
                {isWhole ? 'Tirar todos' : 'Marcar todos'}
              </Button>
            </p>
            <div className="flex flex-wrap gap-1.5">
              {codes.map((uf) => {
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
