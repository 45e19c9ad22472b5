import { maxRepeatMonths } from '@torvi/contracts';
import { Input, SwitchRow } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import type { EntryFormValues } from './entryForm.ts';

export function RepeatFields({ form }: { form: Form<EntryFormValues> }) {
  const { repeat, repeatMonths } = form.values;
  return (
    <section className="rounded-xl border border-line px-3.5">
      <SwitchRow
        title="Repetir todo mês"
        description="Para parcelas. Contas fixas sem fim ficam melhor em Despesas fixas."
        checked={repeat}
        onCheckedChange={(isSeries) => form.set({ repeat: isSeries })}
      />
      {repeat && (
        <FormField
          form={form}
          name="repeatMonths"
          label="Por quantos meses?"
          hint="Um lançamento por mês, com o mesmo valor e o mesmo dia de vencimento."
          className="pb-3.5"
        >
          {(control) => (
            <Input
              {...control}
              type="number"
              inputMode="numeric"
              min={2}
              max={maxRepeatMonths}
              value={repeatMonths || ''}
              onChange={({ target }) => form.set({ repeatMonths: Number(target.value) })}
            />
          )}
        </FormField>
      )}
    </section>
  );
}
