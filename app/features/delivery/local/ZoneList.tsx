/*
 * Lists the delivery zones with their fees and lets the user add, change or remove them. The zones
 * belong to the parent: each edit builds a new array and passes it to `onChange`. Local state
 * records just what the sheet is open for. Clicking a zone or the add button opens the sheet, and
 * applying it merges the result into the list.
 */
import { type DeliveryZone, deliveryLimits, formatMoney } from '@torvi/contracts';
import { IconButton, Notice } from '@torvi/ui';
import { useState } from 'react';
import { withUpserted } from '#core/form/mergeThreeWay.ts';
import MapPin from '~icons/ph/map-pin';
import Plus from '~icons/ph/plus-bold';
import X from '~icons/ph/x-bold';
import { ZoneSheet } from './ZoneSheet.tsx';

interface ZoneListProps {
  /**
   * Ids must be unique, since they are the React keys and removal drops the zones whose id
   * matches.
   */
  zones: readonly DeliveryZone[];
  /**
   * Receives the complete new list, not just the zone that changed.
   */
  onChange: (zones: DeliveryZone[]) => void;
  /** True: the page can't be saved, because no zone has been added yet. */
  isMissing: boolean;
}

/** Edits the neighbourhoods that the store delivers to, each with its own fee. */
export function ZoneList({ zones, onChange, isMissing }: ZoneListProps) {
  // Null: the sheet is closed. `new`: it is open for a zone to be added. Otherwise it holds the
  // zone as it was when clicked, even if the list changes meanwhile.
  const [edited, setEdited] = useState<DeliveryZone | 'new' | null>(null);

  // Undefined both for a closed sheet and for a new zone, so whether the sheet is open has to be
  // read from `edited`.
  const opened = edited === 'new' || edited === null ? undefined : edited;

  // An empty list always shows the notice, and `isMissing` just turns it into a warning. At the
  // limit of `deliveryLimits.zones` the add button is disabled, while existing zones can still be
  // edited or removed. On applying, `withUpserted` gets the current list, the edited zone and the
  // zone as it was opened; a new zone has no earlier state, so it is passed in both places.
  return (
    <div className="grid gap-3">
      <div>
        <h3 className="font-medium text-label">Bairros e regiões</h3>
        <p className="text-caption text-ink-3">
          O CEP do cliente sugere a região pelo bairro. No pedido, o cliente confirma.
        </p>
      </div>
      {zones.length === 0 && (
        <Notice tone={isMissing ? 'warning' : 'neutral'}>
          Adicione pelo menos um bairro ou região com a taxa de entrega.
        </Notice>
      )}
      <ul className="-mb-px grid overflow-hidden rounded-lg border border-line @min-[34rem]:grid-cols-2 *:border-line *:border-b @min-[34rem]:*:odd:border-r">
        {zones.map((zone) => (
          <li key={zone.id} className="flex min-w-0 items-center pr-1">
            <button
              type="button"
              aria-label={`Editar ${zone.name}`}
              onClick={() => setEdited(zone)}
              className="flex min-h-13 min-w-0 grow items-center gap-2.5 py-2 pr-1 pl-3 text-left text-label -outline-offset-2 transition-colors duration-fast hover:bg-surface-2"
            >
              <MapPin aria-hidden="true" className="size-4.5 shrink-0 text-ink-3" />
              <span className="min-w-0 grow font-medium wrap-anywhere">{zone.name}</span>
              <span className="shrink-0 font-figures font-semibold tabular-nums">
                {zone.feeCents === 0 ? 'Grátis' : formatMoney(zone.feeCents)}
              </span>
            </button>
            <IconButton
              variant="ghost"
              size="sm"
              aria-label={`Remover ${zone.name}`}
              onClick={() => onChange(zones.filter(({ id }) => id !== zone.id))}
            >
              <X />
            </IconButton>
          </li>
        ))}
        <li className="min-w-0">
          <button
            type="button"
            disabled={zones.length >= deliveryLimits.zones}
            onClick={() => setEdited('new')}
            className="flex min-h-13 w-full items-center gap-2.5 px-3 py-2 font-semibold text-label text-primary-strong -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 disabled:opacity-45"
          >
            <Plus aria-hidden="true" className="size-4.5 shrink-0" />
            Adicionar bairro ou região
          </button>
        </li>
      </ul>
      <ZoneSheet
        open={edited !== null}
        onOpenChange={(open) => !open && setEdited(null)}
        zone={opened}
        onApply={(zone) => onChange(withUpserted(zones, zone, opened ?? zone))}
      />
    </div>
  );
}
