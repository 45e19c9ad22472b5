/*
 * Shows the package measures of the product form in a collapsible section, with a summary of the
 * entered values as its subtitle. Edits go straight into the shared form through `form.set`.
 */
import { Collapsible } from '@torvi/ui';
import { PackageDimensionsField } from '../../packageField/PackageDimensionsField.tsx';
import type { ProductFormContext } from '../ProductFormContext.ts';
import { packageSummary } from './packageSummary.ts';

export function PackageSection({ ctx }: { ctx: ProductFormContext }) {
  const { form, values, readOnly, optionalsKey } = ctx;
  const { weightGrams, lengthCm, widthCm, heightCm } = form.errors;
  const errors = { weightGrams, lengthCm, widthCm, heightCm };
  const hasErrors = Object.values(errors).some(Boolean);

  // A changed `optionalsKey` remounts the section, so `defaultOpen` is applied afresh. With key 0
  // it starts closed even if there are errors; with key 1 and an error in `widthCm` it starts
  // open.
  return (
    <Collapsible
      key={optionalsKey}
      title="Peso e medidas da embalagem"
      subtitle={packageSummary(values)}
      defaultOpen={optionalsKey > 0 && hasErrors}
    >
      <PackageDimensionsField
        weightGrams={values.weightGrams}
        lengthCm={values.lengthCm}
        widthCm={values.widthCm}
        heightCm={values.heightCm}
        onChange={form.set}
        disabled={readOnly}
        errors={errors}
      />
    </Collapsible>
  );
}
