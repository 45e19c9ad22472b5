/*
 * Lets the user choose the store's time zone from a list of Brazilian ones, each shown with its
 * current offset from GMT. The hint gives the time in the chosen zone, which makes a wrong choice
 * easy to notice.
 */
import { formatTime, type GeneralSettings, isTimeZone } from '@torvi/contracts';
import { Select } from '@torvi/ui';
import { useNow } from '#core/browser/useNow.ts';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { gmtOffsetLabel } from './gmtOffsetLabel.ts';

/**
 * The keys are IANA names and become the stored value. Zones with the same offset today remain
 * separate entries, since their rules can differ.
 */
const brazilianZones = {
  'America/Sao_Paulo': 'Brasília (SP, RJ, MG, Sul, GO, DF, ES)',
  'America/Bahia': 'Salvador (BA)',
  'America/Fortaleza': 'Fortaleza (CE, RN, PB, PI, MA)',
  'America/Recife': 'Recife (PE)',
  'America/Maceio': 'Maceió (AL, SE)',
  'America/Belem': 'Belém (PA leste, AP)',
  'America/Santarem': 'Santarém (PA oeste)',
  'America/Araguaina': 'Araguaína (TO)',
  'America/Cuiaba': 'Cuiabá (MT)',
  'America/Campo_Grande': 'Campo Grande (MS)',
  'America/Manaus': 'Manaus (AM)',
  'America/Porto_Velho': 'Porto Velho (RO)',
  'America/Boa_Vista': 'Boa Vista (RR)',
  'America/Rio_Branco': 'Rio Branco (AC)',
  'America/Noronha': 'Fernando de Noronha',
};

/**
 * A stored zone outside the table, such as Europe/Lisbon, gets the first option, under its own
 * name. Otherwise the select would show a zone that the form doesn't hold.
 */
export function TimeZoneField({ form }: { form: Form<GeneralSettings> }) {
  const { timezone } = form.values;
  const now = useNow();
  // False for a name that the device doesn't know. The time is then not formatted, and the hint is
  // left out.
  const time = isTimeZone(timezone) && formatTime(now, timezone);

  return (
    <FormField
      form={form}
      name="timezone"
      label="Fuso horário"
      hint={time && `Agora são ${time} neste fuso. "Hoje" nos relatórios segue este horário.`}
    >
      {(control) => (
        <Select {...control} {...form.text('timezone')}>
          {!Object.hasOwn(brazilianZones, timezone) && (
            <ZoneOption zone={timezone} name={timezone} />
          )}
          {Object.entries(brazilianZones).map(([zone, name]) => (
            <ZoneOption key={zone} zone={zone} name={name} />
          ))}
        </Select>
      )}
    </FormField>
  );
}

/**
 * One template makes the option a single text, such as "GMT−3 · Recife (PE)".
 */
function ZoneOption({ zone, name }: { zone: string; name: string }) {
  return <option value={zone}>{`${gmtOffsetLabel(zone)} · ${name}`}</option>;
}
