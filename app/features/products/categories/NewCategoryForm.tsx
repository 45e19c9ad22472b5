import type { ProductCategory } from '@torvi/contracts';
import { Button, Input, toast } from '@torvi/ui';
import { type FormEvent, useState } from 'react';
import Plus from '~icons/ph/plus-bold';
import { useCategoryMutations } from '../api/categories.ts';

export function NewCategoryForm({ categories }: { categories: readonly ProductCategory[] }) {
  const { create } = useCategoryMutations();
  const [text, setText] = useState('');
  const name = text.trim();

  function submit(event: FormEvent) {
    event.preventDefault();
    if (name === '') return;
    if (categories.some((each) => each.name.toLowerCase() === name.toLowerCase())) {
      toast.error('Já existe uma categoria com esse nome.');
      return;
    }
    create.mutate(name, {
      onSuccess: () => {
        // What has been typed since is the next one.
        setText((current) => (current === text ? '' : current));
        toast.success(`Categoria "${name}" criada`);
      },
    });
  }

  return (
    <form onSubmit={submit} className="flex gap-2">
      <Input
        aria-label="Nome da nova categoria"
        placeholder="Nova categoria (ex.: Leggings)"
        maxLength={60}
        value={text}
        onChange={(event) => setText(event.target.value)}
        className="min-w-0 grow text-ellipsis"
      />
      <Button type="submit" leftIcon={<Plus />} disabled={name === ''} loading={create.isPending}>
        Criar
      </Button>
    </form>
  );
}
