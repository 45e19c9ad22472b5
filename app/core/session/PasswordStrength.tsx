import { cx, Spoken, typingPauseMs, useDebouncedValue } from '@torvi/ui';
import { passwordLevel, passwordLevels } from './passwordStrength.ts';

const tones = [
  { bar: 'bg-danger-solid', text: 'text-danger' },
  { bar: 'bg-warning', text: 'text-warning' },
  { bar: 'bg-primary', text: 'text-primary-strong' },
  { bar: 'bg-success', text: 'text-success' },
] as const;

export function PasswordStrength({ value }: { value: string }) {
  const typed = useDebouncedValue(value, typingPauseMs);
  if (value === '') return null;
  const level = passwordLevel(value);
  const tone = tones[level];
  return (
    <div className="grid gap-1.5">
      <div className="grid grid-cols-3 gap-1" aria-hidden="true">
        {[1, 2, 3].map((segment) => (
          <span
            key={segment}
            className={cx(
              'h-1 rounded-full transition-colors duration-base',
              segment <= Math.max(1, level) ? tone.bar : 'bg-surface-3',
            )}
          />
        ))}
      </div>
      <p className="text-caption text-ink-3" aria-hidden="true">
        Senha: <span className={cx('font-medium', tone.text)}>{passwordLevels[level]}</span>
      </p>
      <Spoken pauseMs={0}>{typed && `Senha: ${passwordLevels[passwordLevel(typed)]}`}</Spoken>
    </div>
  );
}
