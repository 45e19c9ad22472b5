/*
 * Lists the saved variation templates, each as a row that opens the template when tapped and has a
 * menu for editing and deleting. ReadList receives the query together with the skeleton, the empty
 * state and the function that renders the rows. Nothing is changed here: creating, editing and
 * deleting go to the parent through callbacks.
 */
import type { VariationTemplate } from '@torvi/contracts';
import { Badge, Button, EmptyState, IconTile, ListGroup, ListSkeleton, RowMenu } from '@torvi/ui';
import { ReadList } from '#core/page/ReadList.tsx';
import PencilSimple from '~icons/ph/pencil-simple';
import Swatches from '~icons/ph/swatches-fill';
import Trash from '~icons/ph/trash';
import type { useVariationTemplates } from '../api/variationTemplates.ts';

/**
 * Shared by the list and its rows, so that the list can pass both callbacks on in one spread.
 */
interface TemplateActions {
  onEdit: (template: VariationTemplate) => void;
  onDelete: (template: VariationTemplate) => void;
}

interface SavedTemplatesProps extends TemplateActions {
  /**
   * The whole query result and not just the templates, because ReadList takes it in this form.
   */
  list: ReturnType<typeof useVariationTemplates>;
  onCreate: () => void;
}

export function SavedTemplates({ list, onCreate, ...actions }: SavedTemplatesProps) {
  return (
    <ReadList
      list={list}
      what="os modelos"
      skeleton={<ListSkeleton rows={3} avatar={false} />}
      empty={
        <EmptyState
          compact
          icon={<Swatches />}
          title="Nenhum modelo ainda"
          description="Comece por uma sugestão ou crie o seu."
          actions={<Button onClick={onCreate}>Criar modelo</Button>}
        />
      }
    >
      {(templates) => (
        <ListGroup inset>
          {templates.map((template) => (
            <TemplateRow key={template.id} template={template} {...actions} />
          ))}
        </ListGroup>
      )}
    </ReadList>
  );
}

/**
 * The menu stands beside the large button and not inside it, since HTML allows no interactive
 * elements within a button. Tapping the row does the same as "Editar" in the menu.
 */
function TemplateRow({
  template,
  onEdit,
  onDelete,
}: TemplateActions & { template: VariationTemplate }) {
  const { name, values } = template;
  return (
    <div className="flex items-start pr-2 transition-colors duration-fast hover:bg-surface-2">
      <button
        type="button"
        onClick={() => onEdit(template)}
        className="flex min-w-0 grow items-start gap-3 py-3.5 pl-4 text-left -outline-offset-2"
      >
        <IconTile className="size-11">
          <Swatches />
        </IconTile>
        <span className="min-w-0 grow">
          <span className="block font-medium wrap-anywhere">{name}</span>
          <ValueChips values={values} />
        </span>
      </button>
      <RowMenu
        label={`Opções de ${name}`}
        className="mt-3"
        items={[
          { label: 'Editar', icon: <PencilSimple />, onSelect: () => onEdit(template) },
          'separator',
          { label: 'Excluir', icon: <Trash />, tone: 'danger', onSelect: () => onDelete(template) },
        ]}
      />
    </div>
  );
}

/**
 * Keeps the order of the values. Each value is also its React key, so a template must not contain
 * the same one twice. The wrappers are spans because the chips sit inside a button, where HTML
 * doesn't allow block elements such as div.
 */
function ValueChips({ values }: { values: readonly string[] }) {
  return (
    <span className="mt-1.5 flex flex-wrap gap-1">
      {values.map((value) => (
        <Badge key={value} className="max-w-full">
          <span className="cut">{value}</span>
        </Badge>
      ))}
    </span>
  );
}
