/*
 * Renders the four filters of the activity log as select fields. It keeps no state: each choice is
 * handed to the parent as a complete new set of filters. The options come from the audit areas,
 * the team, the known periods and a fixed list of severities.
 */
import { auditAreas } from '@torvi/contracts';
import { SelectField } from '@torvi/ui';
import { useTeamPeople } from '#features/team/api/members.ts';
import { type ActivityFilters, activityPeriods } from './filters.ts';

export interface FilterFieldsProps {
  value: ActivityFilters;
  /** Called at every change. The list is filtered at once. */
  onChange: (filters: ActivityFilters) => void;
}

export function FilterFields({ value, onChange }: FilterFieldsProps) {
  const team = useTeamPeople();
  // Until the team has loaded, the field offers only the whole team, and the other filters can
  // already be used.
  const people = team.data?.map(({ userId, name }) => ({ value: userId, label: name })) ?? [];
  const areas = auditAreas.map(({ prefix, label }) => ({ value: prefix, label }));
  // The options appear in the order in which activityPeriods lists its keys.
  const periods = Object.entries(activityPeriods).map(([period, { label }]) => ({
    value: period,
    label,
  }));
  const severities = [
    { value: '', label: 'Todas' },
    { value: 'notice', label: 'Importantes' },
    { value: 'warning', label: 'Atenção' },
    { value: 'critical', label: 'Críticas' },
  ];
  // The names must be keys of the filters, since they are used both to read a value and to replace
  // it. "as const" keeps them as literal types, so a misspelt name fails type checking.
  const fields = [
    { name: 'action', label: 'Área', options: [{ value: '', label: 'Todas as áreas' }, ...areas] },
    {
      name: 'actorId',
      label: 'Pessoa',
      options: [{ value: '', label: 'Toda a equipe' }, ...people],
    },
    { name: 'period', label: 'Período', options: periods },
    { name: 'severity', label: 'Importância', options: severities },
  ] as const;

  return (
    <div className="grid grid-cols-1 gap-4 lg:grid-cols-4 lg:gap-3">
      {fields.map(({ name, label, options }) => (
        <SelectField
          key={name}
          label={label}
          value={value[name]}
          onChange={(event) => onChange({ ...value, [name]: event.target.value })}
        >
          {options.map((option) => (
            <option key={option.value} value={option.value}>
              {option.label}
            </option>
          ))}
        </SelectField>
      ))}
    </div>
  );
}
