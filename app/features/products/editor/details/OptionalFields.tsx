/*
 * Lays out the optional product fields in one collapsible grid and binds each of them to the
 * shared form. Description, prices and codes are delegated to components that receive the same
 * context, while category, supplier, unit, tags and the two switches are wired up here. Most
 * inputs take their value and handlers from the form's binding. The supplier and the switches call
 * form.set themselves, since one choice of supplier changes two values and a switch reports a
 * plain boolean.
 */
import { productUnits, tagLimits } from '@torvi/contracts';
import { ChipsInput, Collapsible, Select, useIsDesktop } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { SupplierPicker } from '#features/suppliers/shared/SupplierPicker.tsx';
import Globe from '~icons/ph/globe';
import Star from '~icons/ph/star';
import { CategorySelect } from '../../categoryField/CategorySelect.tsx';
import { AiFieldBadge } from '../assistant/AiFieldBadge.tsx';
import type { ProductFormContext } from '../ProductFormContext.ts';
import { CodeFields } from './CodeFields.tsx';
import { DescriptionField } from './DescriptionField.tsx';
import { OptionToggleRow } from './OptionToggleRow.tsx';
import { PriceFields } from './PriceFields.tsx';

/**
 * Shows the optional fields in a section that can be folded. On phones and tablets, the section of a new product starts
 * folded. It unfolds when one of its fields has an error, or when the AI has filled in the form.
 */
export function OptionalFields({ ctx }: { ctx: ProductFormContext }) {
  // The optionalsKey is a counter: it starts the section afresh whenever it changes, and any value
  // above 0 also means that the section should be open. The aiFields set decides which labels
  // carry the badge. The category field additionally gets the name of a suggested category from
  // the context, and clears it with null once that suggestion has been dealt with.
  const { form, values, readOnly, isNew, aiFields, optionalsKey } = ctx;
  // Only has a say for new products, as the section of an existing product starts open at every
  // screen size.
  const isDesktop = useIsDesktop();
  // A product can have a unit that isn't in productUnits. That unit then gets an extra option of
  // its own, labelled with the raw value, because the select would otherwise have no option
  // matching the form's value and couldn't show what is really stored.
  const isKnownUnit = productUnits.some(({ value }) => value === values.unit);

  // A new key makes React discard the section and mount it again, so that defaultOpen counts once
  // more. For a new product on a phone, with the key at 0 and no AI fields, all four conditions
  // are false and the section starts folded. When the key goes to 1, it is mounted again and
  // starts open. Remounting also resets local state inside the section, such as an open barcode
  // scanner, but the field values survive because they live in the form.
  return (
    <Collapsible
      key={optionalsKey}
      title="Opcionais"
      subtitle="Descrição, categoria, fornecedor, promoção, custo, códigos e mais"
      defaultOpen={!isNew || isDesktop || optionalsKey > 0 || aiFields.size > 0}
    >
      <div className="grid grid-cols-1 gap-x-4 gap-y-5 sm:grid-cols-2">
        <DescriptionField ctx={ctx} />
        <FormField
          form={form}
          name="categoryId"
          label={
            <>
              Categoria
              <AiFieldBadge show={aiFields.has('category')} />
            </>
          }
        >
          {(control) => (
            <CategorySelect
              {...control}
              {...form.value('categoryId')}
              disabled={readOnly}
              canCreate={!readOnly}
              suggestion={ctx.aiCategory}
              onSuggestionDone={() => ctx.setAiCategory(null)}
            />
          )}
        </FormField>
        <FormField
          form={form}
          name="supplierId"
          label="Fornecedor"
          hint="Quem vende este produto para você. As compras recebidas preenchem sozinhas."
        >
          {(control) => (
            <SupplierPicker
              {...control}
              value={values.supplierId}
              valueName={values.supplierName}
              placeholder="Sem fornecedor"
              disabled={readOnly}
              onChange={(supplier) =>
                form.set({ supplierId: supplier?.id ?? '', supplierName: supplier?.name ?? null })
              }
            />
          )}
        </FormField>
        <PriceFields ctx={ctx} />
        <CodeFields ctx={ctx} />
        <FormField form={form} name="unit" label="Unidade de venda">
          {(control) => (
            <Select {...control} disabled={readOnly} {...form.text('unit')}>
              {!isKnownUnit && <option value={values.unit}>{values.unit}</option>}
              {productUnits.map(({ value, label }) => (
                <option key={value} value={value}>
                  {label}
                </option>
              ))}
            </Select>
          )}
        </FormField>
        <FormField
          form={form}
          name="tags"
          label={
            <>
              Tags
              <AiFieldBadge show={aiFields.has('tags')} />
            </>
          }
          hint="Palavras que ajudam a encontrar o produto na busca (ex.: fitness, verão)."
        >
          {(control) => (
            <ChipsInput
              {...control}
              {...tagLimits}
              transform={(tag) => tag.toLowerCase()}
              placeholder="Digite uma tag e toque em +"
              disabled={readOnly}
              {...form.value('tags')}
            />
          )}
        </FormField>
        <div className="-mb-2 grid grid-cols-1 gap-x-4 sm:col-span-2 sm:grid-cols-2">
          <OptionToggleRow
            icon={<Star aria-hidden="true" />}
            title="Produto em destaque"
            description="Aparece em Destaques, no PDV e no catálogo."
            checked={values.isFeatured}
            onChange={(isFeatured) => form.set({ isFeatured })}
            disabled={readOnly}
          />
          <OptionToggleRow
            icon={<Globe aria-hidden="true" />}
            title="Mostrar no catálogo online"
            description="Desligue para vender só na loja."
            checked={values.showInCatalog}
            onChange={(showInCatalog) => form.set({ showInCatalog })}
            disabled={readOnly}
          />
        </div>
      </div>
    </Collapsible>
  );
}
