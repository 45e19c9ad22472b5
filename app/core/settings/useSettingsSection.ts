import type { Company, CompanySettings, FieldMessages, SettingsSection } from '@torvi/contracts';
import { saveMerged } from '#core/api/saveMerged.ts';
import { changesSince } from '#core/form/changesOf.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useChangeCompany } from './company.ts';
import { useSettingsForm } from './useSettingsForm.ts';

interface SectionOptions<Values> {
  /** Fields that the page edits, if several pages share the section. Absent: all fields. */
  fields?: readonly (keyof Values)[];
  check?: (values: Values) => FieldMessages;
  /** Adjusts the form's values before they are sent. */
  clean?: (values: Values, saved: Values) => Values;
}

/**
 * Manages a form for one section of the store's settings: `useSettingsSection('general')`. Sends only the user's
 * changes, merged with what others have saved meanwhile.
 */
export function useSettingsSection<
  Section extends SettingsSection,
  Name extends keyof CompanySettings[Section] = keyof CompanySettings[Section],
>(
  section: Section,
  { fields, check, clean }: SectionOptions<Pick<CompanySettings[Section], Name>> = {},
) {
  const change = useChangeCompany();
  const { company } = useMe();

  function partOf({ settings }: Company): Pick<CompanySettings[Section], Name> {
    const whole = settings[section];
    return fields ? pick(whole, fields) : whole;
  }

  return useSettingsForm(partOf(company), {
    check,
    save(values, saved) {
      const mine = clean ? clean(values, saved) : values;
      return saveMerged('/company', async (stored: Company, seen) => {
        const changes = changesSince(mine, saved, partOf(stored));
        return partOf(await change(`/company/settings/${section}`, changes, { seen }));
      });
    },
  });
}

function pick<Whole extends object, Name extends keyof Whole>(
  whole: Whole,
  names: readonly Name[],
): Pick<Whole, Name> {
  return Object.fromEntries(names.map((name) => [name, whole[name]])) as Pick<Whole, Name>;
}
