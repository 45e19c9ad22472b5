/*
 * Lets the user choose a product's category or create one on the spot. Depending on `isNaming`, it
 * shows either the select, with a possible suggestion below, or a text field for a new name. Typed
 * names go through `add`, which picks an existing category or creates one, while a suggested name
 * is created directly. The ref `awaited` ties a running request to the user's latest wish, so an
 * answer that comes after a cancel or another choice leaves the field alone.
 */
import { Button, type FieldControl, Select, toast } from '@torvi/ui';
import { useRef, useState } from 'react';
import Plus from '~icons/ph/plus';
import { useCategories, useCategoryMutations } from '../api/categories.ts';
import { CategorySuggestion } from './CategorySuggestion.tsx';
import { NewCategoryField } from './NewCategoryField.tsx';

interface CategorySelectProps extends Partial<FieldControl> {
  /** Id of the chosen category. Empty: none. */
  value: string;
  /**
   * The name comes along so that the caller needn't look it up. It is null if the id is empty or
   * not in the list.
   */
  onChange: (id: string, name: string | null) => void;
  disabled?: boolean | undefined;
  canCreate?: boolean | undefined;
  /** Name of a category that the AI suggests and the store doesn't have yet. */
  suggestion?: string | null | undefined;
  /** Called when the user has created a category or dismissed the suggested one. */
  onSuggestionDone?: (() => void) | undefined;
}

export function CategorySelect({
  value,
  onChange,
  disabled,
  canCreate = false,
  suggestion,
  onSuggestionDone,
  ...control
}: CategorySelectProps) {
  const { data, isPending, refetch } = useCategories();
  const { create } = useCategoryMutations();
  const [isNaming, setNaming] = useState(false);
  /**
   * Name of the category that is being created and will then be chosen. Null: no category is being created, or the user
   * has chosen another one or cancelled.
   */
  const awaited = useRef<string>(null);
  const categories = data ?? [];
  const missingText = isPending ? 'Carregando...' : 'Não carregou';
  // A field that becomes disabled while a name is being typed goes back to the select, because the
  // text field needs this as well as `isNaming`.
  const mayCreate = canCreate && !disabled;

  function choose(id: string) {
    // A choice by hand outranks a creation that is still running.
    awaited.current = null;
    onChange(id, categories.find((category) => category.id === id)?.name ?? null);
  }

  function createNamed(name: string) {
    awaited.current = name;
    create.mutate(name, {
      onSuccess(category) {
        // Cancelling "Praia" sets the ref to null, so its answer no longer matches and stops here.
        // The request itself isn't aborted: the category exists afterwards and can be chosen from
        // the list.
        if (awaited.current !== name) return;
        onChange(category.id, category.name);
        setNaming(false);
        onSuggestionDone?.();
        toast.success(`Categoria "${category.name}" criada`);
      },
    });
  }

  // Expects a trimmed name and compares it without letter case: "TOPS" chooses the saved "Tops"
  // and sends no request.
  function add(name: string) {
    const namesake = categories.find(
      (category) => category.name.toLowerCase() === name.toLowerCase(),
    );
    if (!namesake) return createNamed(name);
    choose(namesake.id);
    // No request follows here whose success would close the text field, so it is closed directly.
    setNaming(false);
  }

  if (isNaming && mayCreate) {
    return (
      <NewCategoryField
        {...control}
        isCreating={create.isPending}
        onCreate={add}
        onCancel={() => {
          awaited.current = null;
          setNaming(false);
        }}
      />
    );
  }

  return (
    <div className="grid gap-2">
      <div className="flex flex-wrap gap-2">
        <Select
          {...control}
          className="w-0 min-w-40 flex-1"
          value={value}
          disabled={disabled || !data}
          onChange={(event) => choose(event.target.value)}
        >
          <option value="">{data ? 'Sem categoria' : missingText}</option>
          {categories.map(({ id, name }) => (
            <option key={id} value={id}>
              {name}
            </option>
          ))}
        </Select>
        {!data && !isPending ? (
          <Button variant="outline" onClick={() => refetch()}>
            Tentar de novo
          </Button>
        ) : (
          mayCreate && (
            <Button
              variant="outline"
              leftIcon={<Plus aria-hidden="true" />}
              aria-label="Nova categoria"
              onClick={() => setNaming(true)}
            >
              Nova
            </Button>
          )
        )}
      </div>
      {suggestion && mayCreate && (
        <CategorySuggestion
          name={suggestion}
          isCreating={create.isPending}
          onCreate={() => createNamed(suggestion)}
          onDismiss={() => {
            // Dismissing also works while the suggested category is being created. It then won't
            // be chosen when the answer arrives.
            awaited.current = null;
            onSuggestionDone?.();
          }}
        />
      )}
    </div>
  );
}
