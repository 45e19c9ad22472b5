import { cx } from '@torvi/ui';

const names = { 1: 'Sua loja', 2: 'Seus dados' };

export function SignupProgress({ step }: { step: 1 | 2 }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset groups controls, and this has none
    <div role="group" aria-label={`Passo ${step} de 2`} className="grid grid-cols-2 gap-1.5">
      <span className="h-1 rounded-full bg-primary" />
      <span
        className={cx(
          'h-1 rounded-full transition-colors duration-slow',
          step === 2 ? 'bg-primary' : 'bg-surface-3',
        )}
      />
      <p className="col-span-2 text-caption text-ink-3">{`Passo ${step} de 2 · ${names[step]}`}</p>
    </div>
  );
}
