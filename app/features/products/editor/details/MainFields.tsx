/*
 * Renders the card with the product's name and sale price, both bound to the shared form from the
 * context. FormField supplies the control props, and the form's own binding is spread after them,
 * so it wins where both set the same prop. The price input accepts being empty, so a price that
 * hasn't been entered can be told apart from zero.
 */
import { maxNameLength } from '@torvi/contracts';
import { Card, CardBody, Input, MoneyInput } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { AiFieldBadge } from '../assistant/AiFieldBadge.tsx';
import type { ProductFormContext } from '../ProductFormContext.ts';

/** Shows name and price, the only required fields. */
export function MainFields({ ctx }: { ctx: ProductFormContext }) {
  // The name can carry the AI badge but the price has none, as the price isn't among the fields
  // that a suggestion fills in.
  const { form, readOnly, aiFields } = ctx;
  return (
    <Card>
      <CardBody className="grid grid-cols-1 gap-4 sm:max-lg:grid-cols-[minmax(0,1fr)_12rem] xl:grid-cols-[minmax(0,1fr)_12rem]">
        <FormField
          form={form}
          name="name"
          required
          label={
            <>
              Nome do produto
              <AiFieldBadge show={aiFields.has('name')} />
            </>
          }
        >
          {(control) => (
            <Input
              {...control}
              inputSize="lg"
              maxLength={maxNameLength}
              autoComplete="off"
              placeholder="Ex.: Legging cintura alta preta"
              disabled={readOnly}
              {...form.text('name')}
            />
          )}
        </FormField>
        <FormField form={form} name="priceCents" required label="Preço de venda">
          {(control) => (
            <MoneyInput
              {...control}
              inputSize="lg"
              allowEmpty
              disabled={readOnly}
              {...form.value('priceCents')}
            />
          )}
        </FormField>
      </CardBody>
    </Card>
  );
}
