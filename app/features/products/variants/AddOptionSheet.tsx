/*
 * Renders the sheet that adds an option to a product, from a saved template or from a name alone.
 * Both routes end in the same `onAdd` callback, and only a template passes values along with the
 * name. The sheet doesn't close itself after `onAdd`, so whoever owns `open` has to do that.
 */
import { Button, ListGroup, ListItem, Sheet } from '@torvi/ui';
import type { ReactNode } from 'react';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import Plus from '~icons/ph/plus-bold';
import Swatches from '~icons/ph/swatches';
import { useVariationTemplates } from '../api/variationTemplates.ts';
import { suggestedOptionNames } from '../form/options.ts';
import type { ProductFormOption } from '../form/productForm.ts';
import { variationNameFromTemplate } from '../form/variationName.ts';

/**
 * Without `values`, the option starts from its name alone. The button "Outra" passes an empty
 * name, so the receiver has to accept one.
 */
type AddOption = (name: string, values?: readonly string[]) => void;

interface AddOptionSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Options that the product already has. */
  options: readonly ProductFormOption[];
  onAdd: AddOption;
}

export function AddOptionSheet({ open, onOpenChange, options, onAdd }: AddOptionSheetProps) {
  // Names are compared trimmed and in lower case: an option typed as " tamanho " hides the
  // suggestion "Tamanho". Saved templates aren't filtered this way, because a template can still
  // add values to an option that is already there.
  const used = new Set(options.map((option) => option.name.trim().toLowerCase()));
  const names = suggestedOptionNames.filter((name) => !used.has(name.toLowerCase()));

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Adicionar variação"
      description="Use um modelo salvo com 1 toque ou crie do zero."
    >
      <div className="grid grid-cols-1 gap-5">
        <Part title="Modelos salvos">
          <Templates enabled={open} onAdd={onAdd} />
        </Part>
        <Part title="Criar do zero">
          <div className="flex flex-wrap gap-2">
            {names.map((name) => (
              <Button key={name} variant="outline" onClick={() => onAdd(name)}>
                {name}
              </Button>
            ))}
            <Button
              variant="outline"
              leftIcon={<Plus aria-hidden="true" />}
              onClick={() => onAdd('')}
            >
              Outra
            </Button>
          </div>
        </Part>
        <TextLink to={paths.variations} onClick={() => onOpenChange(false)}>
          Gerenciar modelos de variação
        </TextLink>
      </div>
    </Sheet>
  );
}

function Part({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="grid grid-cols-1 gap-2">
      <h3 className="text-label font-semibold">{title}</h3>
      {children}
    </section>
  );
}

/**
 * The name goes through `variationNameFromTemplate` first, so the option can be called something
 * other than the list item: in the tests, "Cores básicas" ends up in the option "Cor". The values
 * are passed on as they are. `enabled` follows the sheet's `open`.
 */
function Templates({ enabled, onAdd }: { enabled: boolean; onAdd: AddOption }) {
  return (
    <ReadList
      list={useVariationTemplates(enabled)}
      what="os modelos"
      flush
      skeleton={<p className="text-label text-ink-3">Carregando modelos...</p>}
      empty={
        <p className="text-label text-ink-3">
          Nenhum modelo salvo ainda. Crie abaixo e salve como modelo para reutilizar.
        </p>
      }
    >
      {(templates) => (
        <ListGroup inset>
          {templates.map(({ id, name, values }) => (
            <ListItem
              key={id}
              leading={<Swatches aria-hidden="true" />}
              title={name}
              subtitle={values.join(' · ')}
              chevron={false}
              onClick={() => onAdd(variationNameFromTemplate(name), values)}
            />
          ))}
        </ListGroup>
      )}
    </ReadList>
  );
}
