/*
 * Creates a category from a typed name. The name is trimmed once per render, and that value serves
 * the button, the duplicate check and the request. The field is cleared only on success, so a
 * refused name stays there for another try.
 */
import { maxLabelLength, type ProductCategory } from '@torvi/contracts';
import { Button, Form, Input, toast } from '@torvi/ui';
import { useForm } from '#core/form/useForm.ts';
import Plus from '~icons/ph/plus-bold';
import { useCategoryMutations } from '../api/categories.ts';

export function NewCategoryForm({ categories }: { categories: readonly ProductCategory[] }) {
  const { create } = useCategoryMutations();
  const form = useForm(() => ({ name: '' }));
  const name = form.values.name.trim();

  function add() {
    // Repeats the button's condition in the handler, so a name of spaces creates nothing however
    // the submit arrives.
    if (name === '') return;
    // Letter case is ignored, so "leggings" collides with "Leggings". Accents still count.
    if (categories.some((each) => each.name.toLowerCase() === name.toLowerCase())) {
      toast.error('Já existe uma categoria com esse nome.');
      return;
    }
    create.mutate(name, {
      onSuccess: () => {
        form.set({ name: '' });
        toast.success(`Categoria "${name}" criada`);
      },
    });
  }

  return (
    <Form onSubmit={add} isSending={create.isPending} className="grid-cols-[1fr_auto] gap-2">
      <Input
        {...form.text('name')}
        aria-label="Nome da nova categoria"
        placeholder="Nova categoria (ex.: Leggings)"
        maxLength={maxLabelLength}
        className="min-w-0 text-ellipsis"
      />
      <Button type="submit" leftIcon={<Plus />} disabled={name === ''} loading={create.isPending}>
        Criar
      </Button>
    </Form>
  );
}
