/*
 * Renders inputs for the weight and the three sides of a package, with a sketch and a line of
 * advice. The component keeps no state of its own: the measures come from the props, each input
 * reports only its own change, and sketch and advice follow on the next render. The default
 * package from the company's delivery settings stands in for blanks in the placeholders and the
 * sketch.
 */
import { parseDeliverySettings } from '@torvi/contracts';
import { cx, Field } from '@torvi/ui';
import { formatQtyInput } from '#core/quantity/quantities.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Warning from '~icons/ph/warning-fill';
import { MeasureInput } from './MeasureInput.tsx';
import { PackageBoxSketch } from './PackageBoxSketch.tsx';
import { type PackageMeasures, packageAdvice } from './packageAdvice.ts';

interface PackageDimensionsFieldProps extends PackageMeasures {
  /** Called with only the measure that changed. */
  onChange: (change: Partial<PackageMeasures>) => void;
  disabled?: boolean | undefined;
  /**
   * Error texts by measure, each shown at its own input.
   */
  errors?: { [Measure in keyof PackageMeasures]?: string | undefined } | undefined;
}

/**
 * Each `name` is a key of `PackageMeasures`, so one entry finds the value, the placeholder and the
 * error of a side and also names the change that is reported.
 */
const sides = [
  { name: 'lengthCm', label: 'Comprimento' },
  { name: 'widthCm', label: 'Largura' },
  { name: 'heightCm', label: 'Altura' },
] as const;

/**
 * Needs a class for each tone that `packageAdvice` can return.
 */
const toneClasses = {
  plain: 'text-ink-3',
  warning: 'text-warning font-medium',
  danger: 'text-danger font-medium',
};

/** Lets the user enter weight and size of the package, which determine the shipping price of online orders. */
export function PackageDimensionsField({
  onChange,
  disabled,
  errors = {},
  ...measures
}: PackageDimensionsFieldProps) {
  const { settings } = useMe().company;
  const usual = parseDeliverySettings(settings.delivery).shipping.calculated.defaultPackage;
  // Gets the measures as entered, without the defaults filled in, because the advice differs
  // between blank and complete packages.
  const { tone, text } = packageAdvice(measures, usual);
  // Each blank side is replaced on its own: with 30 × blank × 10 and a usual width of 20, the
  // sketch shows 30 × 20 × 10. A 0 is not replaced, since only null counts as blank.
  const shown = (name: keyof PackageMeasures) => measures[name] ?? usual[name];

  // The advice has the role `status`, so that screen readers announce it when it changes during
  // typing.
  return (
    <div className="grid grid-cols-[auto_1fr] items-center gap-x-4 gap-y-3 sm:grid-cols-[1fr_auto]">
      <div className="col-span-2 grid grid-cols-3 gap-x-2 gap-y-3 sm:col-span-1 sm:grid-cols-4">
        <Field label="Peso" error={errors.weightGrams} className="col-span-3 sm:col-span-1">
          {(control) => (
            <MeasureInput
              {...control}
              integer
              suffix="g"
              placeholder={String(usual.weightGrams)}
              value={measures.weightGrams}
              onChange={(weightGrams) => onChange({ weightGrams })}
              disabled={disabled}
            />
          )}
        </Field>
        {sides.map(({ name, label }) => (
          <Field key={name} label={label} error={errors[name]}>
            {(control) => (
              <MeasureInput
                {...control}
                suffix="cm"
                placeholder={formatQtyInput(usual[name])}
                value={measures[name]}
                onChange={(measure) => onChange({ [name]: measure })}
                disabled={disabled}
              />
            )}
          </Field>
        ))}
      </div>
      <PackageBoxSketch
        l={shown('lengthCm')}
        w={shown('widthCm')}
        h={shown('heightCm')}
        className="sm:col-start-2 sm:row-span-2 sm:row-start-1"
      />
      <p role="status" className={cx('flex gap-1.5 text-caption', toneClasses[tone])}>
        {tone !== 'plain' && <Warning aria-hidden="true" className="mt-px size-4 shrink-0" />}
        <span>{text}</span>
      </p>
    </div>
  );
}
