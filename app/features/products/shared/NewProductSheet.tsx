import type { FieldMessages, Product, ProductCreateInput } from '@torvi/contracts';
import { FormSheet, remountOnOpen, toast, useStillOpen } from '@torvi/ui';
import { codeField } from '#core/barcode/codeFields.ts';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useCreateProduct } from '../api/products.ts';
import { NameAndPriceFields } from './NameAndPriceFields.tsx';

interface NewProductSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Values of the new product that are already known. */
  product: Partial<ProductCreateInput>;
  submitLabel: string;
  /** Whether the price is required, because the product is sold at once. */
  needsPrice?: boolean | undefined;
  onCreated: (product: Product) => void;
}

/** Creates a product with name and price, without leaving the current sale or purchase. */
export const NewProductSheet = remountOnOpen(
  ({ open, onOpenChange, product, submitLabel, needsPrice, onCreated }: NewProductSheetProps) => {
    const create = useCreateProduct();
    const isStillOpen = useStillOpen();
    const form = useForm(
      () => ({ name: product.name ?? '', priceCents: 0, barcode: product.barcode ?? '' }),
      ({ priceCents }): FieldMessages =>
        needsPrice && priceCents === 0 ? { priceCents: 'Informe o preço de venda' } : {},
    );

    const register = (typed: typeof form.values) =>
      create.mutate(
        { ...product, ...typed, isActive: true, showInCatalog: true },
        {
          onSuccess(created) {
            toast.success('Produto cadastrado!');
            // If the user has closed the sheet meanwhile, the product isn't added: the next sale may have begun.
            if (!isStillOpen()) return;
            onCreated(created);
            onOpenChange(false);
          },
          onError: (failure) => form.refuse(failure),
        },
      );

    return (
      <FormSheet
        open={open}
        onOpenChange={onOpenChange}
        size="sm"
        title="Cadastro rápido"
        description="Cadastre agora e complete os detalhes depois em Produtos."
        submitLabel={submitLabel}
        canSubmit={form.values.name.trim().length >= 2}
        isSending={create.isPending}
        onSubmit={form.submit(register)}
      >
        <NameAndPriceFields form={form} />
        {/* Editable, because some manufacturers print the same barcode on all products, and only one product can
            have it. */}
        {product.barcode && (
          <TextField {...codeField} form={form} name="barcode" label="Código de barras" />
        )}
      </FormSheet>
    );
  },
);
