import { type ReactNode, useId } from 'react';

interface SettingRowProps {
  title: string;
  description: string;
  /**
   * Renders the control. Pass the given attributes to the control, so that screen readers read out title and
   * description.
   */
  children: (control: { 'aria-labelledby': string; 'aria-describedby': string }) => ReactNode;
}

/** Shows a setting as a row of a `flush` card. For switches, use `SwitchRow`. */
export function SettingRow({ title, description, children }: SettingRowProps) {
  const id = useId();
  return (
    <div className="flex min-h-14 flex-wrap items-center gap-x-4 gap-y-2 px-4 py-3 sm:px-5">
      <div className="min-w-0 grow basis-48">
        <p id={`${id}-title`} className="font-medium">
          {title}
        </p>
        <p id={`${id}-description`} className="text-caption text-ink-3">
          {description}
        </p>
      </div>
      {children({ 'aria-labelledby': `${id}-title`, 'aria-describedby': `${id}-description` })}
    </div>
  );
}
