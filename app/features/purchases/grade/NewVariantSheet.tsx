import {
  findVariant,
  maxOptionValueLength,
  type Product,
  type ProductChangeInput,
  type ProductVariant,
  readGoods,
} from '@torvi/contracts';
import { FormSheet, remountOnOpen, toast, useStillOpen } from '@torvi/ui';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useUpdateProduct } from '#features/products/api/products.ts';

interface NewVariantSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  product: Product;
  /** Description of the item on the invoice. Its colour or size is filled in automatically. */
  description: string;
  onCreated: (product: Product, variant: ProductVariant) => void;
}

/** Adds a variant to a product, for an invoice line whose colour or size isn't registered yet. */
export const NewVariantSheet = remountOnOpen(
  ({ open, onOpenChange, product, description, onCreated }: NewVariantSheetProps) => {
    const update = useUpdateProduct(product.id);
    const isStillOpen = useStillOpen();
    const names = optionNames(product);
    const form = useForm(() =>
      Object.fromEntries(names.map((name) => [name, valueIn(description, product, name)])),
    );
    const chosen = names.map((name) => form.values[name]?.trim() ?? '');

    const add = () =>
      update.mutate((stored) => withVariant(stored, chosen), {
        onSuccess(changed) {
          const variant = changed.variants.find(({ name }) => name === variantName(chosen));
          toast.success('Variação cadastrada');
          if (!variant || !isStillOpen()) return;
          onOpenChange(false);
          onCreated(changed, variant);
        },
        onError: (failure) => form.refuse(failure),
      });

    return (
      <FormSheet
        open={open}
        onOpenChange={onOpenChange}
        size="sm"
        title="Nova variação"
        description={`Entra no cadastro de ${product.name}, com o preço do produto.`}
        submitLabel="Cadastrar e usar"
        canSubmit={chosen.every((value) => value !== '')}
        isSending={update.isPending}
        onSubmit={form.submit(add)}
      >
        {names.map((name) => (
          <TextField
            key={name}
            form={form}
            name={name}
            label={name}
            required
            maxLength={maxOptionValueLength}
          />
        ))}
      </FormSheet>
    );
  },
);

const optionNames = ({ options }: Product) =>
  options.length > 0 ? options.map(({ name }) => name) : ['Variação'];

const variantName = (values: readonly string[]) => values.join(' / ');

/** Finds the value of an option, such as the colour, in a text. Empty: the text contains none of the known values. */
function valueIn(text: string, product: Product, option: string): string {
  const values = product.options.find(({ name }) => name === option)?.values ?? [];
  const variants = values.map((value) => ({ name: value }));
  return findVariant({ name: product.name, variants }, readGoods(text))?.name ?? '';
}

/** Returns the request that adds a variant to a product. All existing options and variants are kept. */
function withVariant(
  { options, variants }: Product,
  chosen: readonly string[],
): ProductChangeInput {
  const name = variantName(chosen);
  const own = Object.fromEntries(options.map((option, at) => [option.name, chosen[at] ?? '']));
  const isThere = variants.some((variant) => variant.name === name);
  return {
    options: options.map(({ name, values }) => ({
      name,
      values: [...new Set([...values, own[name] ?? ''])],
    })),
    variants: [...variants.map(({ id }) => ({ id })), ...(isThere ? [] : [{ name, options: own }])],
  };
}
