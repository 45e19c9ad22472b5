/*
 * Edits the store's general settings: region, date format, hidden amounts and the sound for new
 * orders. `useSettingsSection` provides the form that the fields read and change, and the state
 * that the scaffold needs around them. The theme and the button that plays the sound work outside
 * this form: neither changes a value in it.
 */
import { dateFormats, type GeneralSettings } from '@torvi/contracts';
import { Button, OptionCards, Select, SwitchRow, ThemeSwitch } from '@torvi/ui';
import { playChime } from '#core/browser/playChime.ts';
import { FormField } from '#core/form/FormField.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import { useSettingsSection } from '#core/settings/useSettingsSection.ts';
import Bell from '~icons/ph/bell-fill';
import Calendar from '~icons/ph/calendar-blank-fill';
import Globe from '~icons/ph/globe-fill';
import Palette from '~icons/ph/palette-fill';
import SpeakerHigh from '~icons/ph/speaker-high';
import { TimeZoneField } from './TimeZoneField.tsx';

/**
 * The keys are the codes kept in the form, and their order is the order of the options. A stored
 * code that isn't listed here gets an option of its own at the end of the select.
 */
const currencies = {
  BRL: 'Real brasileiro (R$)',
  USD: 'Dólar americano (US$)',
  EUR: 'Euro (€)',
};

/**
 * Looked up with each format in `dateFormats`, so a format added there needs a description here
 * too.
 */
const dateFormatNames = {
  'dd/MM/yyyy': 'Dia/mês/ano (padrão)',
  'yyyy-MM-dd': 'Ano-mês-dia',
  'MM/dd/yyyy': 'Mês/dia/ano',
};

export function GeneralSettingsPage() {
  const { form, state } = useSettingsSection('general');
  // `currency` is read to find out whether the table knows the stored code. With a code such as
  // GBP and no option for it, the select would fall back to showing its first option, the real,
  // although the form holds another value. The extra option has no `value` attribute, so its text
  // serves as the value.
  const { currency, hideValuesByDefault, soundOnNewOrder } = form.values;
  // Shared by the samples, so that the cards show the same day in different formats.
  const today = new Date();

  return (
    <SettingsScaffold
      {...state}
      title="Geral"
      description="Moeda, fuso horário e formato de data da loja, além do tema e dos avisos deste aparelho."
      extra={<ThemeCard />}
    >
      <SettingsCard
        icon={<Globe />}
        title="Região e formato"
        description="Por enquanto, o app usa sempre R$ e dia/mês/ano."
      >
        <div className="grid gap-4 sm:grid-cols-2">
          <FormField form={form} name="currency" label="Moeda">
            {(control) => (
              <Select {...control} {...form.text('currency')}>
                {Object.entries(currencies).map(([code, name]) => (
                  <option key={code} value={code}>
                    {name}
                  </option>
                ))}
                {!Object.hasOwn(currencies, currency) && <option>{currency}</option>}
              </Select>
            )}
          </FormField>
          <FormField form={form} name="locale" label="Idioma">
            {(control) => (
              <Select {...control} {...form.text('locale')}>
                <option value="pt-BR">Português (Brasil)</option>
                <option value="es" disabled>
                  Español (em breve)
                </option>
                <option value="en" disabled>
                  English (em breve)
                </option>
              </Select>
            )}
          </FormField>
        </div>
        <TimeZoneField form={form} />
      </SettingsCard>

      <SettingsCard
        icon={<Calendar />}
        title="Formato de data"
        description="Por enquanto, o app usa sempre dia/mês/ano."
      >
        <OptionCards
          aria-label="Formato de data"
          columns={3}
          {...form.value('dateFormat')}
          options={dateFormats.map((format) => ({
            value: format,
            label: dateFormatSample(format, today),
            description: dateFormatNames[format],
          }))}
        />
      </SettingsCard>

      <SettingsCard
        icon={<Bell />}
        title="Privacidade e avisos"
        description="Vale para todos os aparelhos da loja."
        flush
      >
        <SwitchRow
          title="Ocultar valores por padrão"
          description="Ao abrir o app, faturamento e totais aparecem como R$ •••• até você tocar no olho. Bom para vender na frente do cliente."
          checked={hideValuesByDefault}
          onCheckedChange={(checked) => form.set({ hideValuesByDefault: checked })}
        />
        <SwitchRow
          title="Som ao chegar pedido"
          description="Toca um aviso quando um pedido novo chega pelo catálogo online."
          checked={soundOnNewOrder}
          onCheckedChange={(checked) => form.set({ soundOnNewOrder: checked })}
        />
        <div className="px-4 py-3 sm:px-5">
          <Button variant="soft" size="sm" leftIcon={<SpeakerHigh />} onClick={playChime}>
            Ouvir o som
          </Button>
        </div>
      </SettingsCard>
    </SettingsScaffold>
  );
}

/**
 * Writes the date by the device's calendar, not by the time zone chosen on this page. For 5 March
 * 2026 the results are "2026-03-05", "03/05/2026" and "05/03/2026".
 */
function dateFormatSample(format: GeneralSettings['dateFormat'], date: Date): string {
  // `getMonth` counts from 0, hence the 1 added for the month. Padding turns 5 into "05", so that
  // the samples have the same length whatever the day.
  const [day, month] = [date.getDate(), date.getMonth() + 1].map((part) =>
    String(part).padStart(2, '0'),
  );
  const year = date.getFullYear();
  if (format === 'yyyy-MM-dd') return `${year}-${month}-${day}`;
  // Day first is also the result for any format that isn't one of the other two.
  return format === 'MM/dd/yyyy' ? `${month}/${day}/${year}` : `${day}/${month}/${year}`;
}

/** Shows the theme setting. It is stored on this device, not with the store's settings. */
function ThemeCard() {
  // Takes no form, because `ThemeSwitch` is rendered without a value or a handler from this page.
  // The page passes the card as `extra`, apart from the cards with the store's fields.
  return (
    <SettingsCard
      icon={<Palette />}
      title="Aparência"
      description="Tema claro, escuro ou automático (segue o aparelho). Vale só para este aparelho."
    >
      <ThemeSwitch className="sm:w-fit" />
    </SettingsCard>
  );
}
