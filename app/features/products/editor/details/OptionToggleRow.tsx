/*
 * Wraps SwitchRow to put an icon before the title, sizing and colouring the svg from the outside
 * so that callers can pass a plain icon.
 */
import { SwitchRow } from '@torvi/ui';
import type { ReactNode } from 'react';

interface OptionToggleRowProps {
  icon: ReactNode;
  title: string;
  description: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean | undefined;
}

export function OptionToggleRow({ icon, title, onChange, ...row }: OptionToggleRowProps) {
  return (
    <SwitchRow
      {...row}
      title={
        <span className="flex items-center gap-2 [&>svg]:size-4.5 [&>svg]:text-ink-3">
          {icon}
          {title}
        </span>
      }
      onCheckedChange={onChange}
    />
  );
}
