/*
 * Renders one category of a sortable list with a drag handle, its name and product count, a
 * catalog switch and a menu of further actions. The row keeps no state: apart from the entry that
 * navigates to the products, its controls report to the callbacks in the props, and what is shown
 * follows the `category` passed in. Moving by one place is offered as buttons on desktop and as
 * menu entries elsewhere, and both ways end in the same `onMove`.
 */
import { countLabel, type ProductCategory } from '@torvi/contracts';
import {
  IconButton,
  RowMenu,
  type SortableHandleProps,
  Switch,
  Tooltip,
  useIsDesktop,
} from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths, withQuery } from '#core/navigation/paths.ts';
import ArrowDown from '~icons/ph/arrow-down';
import ArrowUp from '~icons/ph/arrow-up';
import DotsSixVertical from '~icons/ph/dots-six-vertical-bold';
import Eye from '~icons/ph/eye';
import EyeSlash from '~icons/ph/eye-slash';
import Package from '~icons/ph/package';
import PencilSimple from '~icons/ph/pencil-simple';
import Trash from '~icons/ph/trash';

interface CategoryRowProps {
  category: ProductCategory;
  handleProps: SortableHandleProps;
  /**
   * `isFirst` and `isLast` stop moves past the ends of the list: they disable the desktop buttons
   * and hide the menu entries. A single category has both set, so neither move is offered.
   */
  isFirst: boolean;
  isLast: boolean;
  /** Moves the category one place up (-1) or down (1). */
  onMove: (step: -1 | 1) => void;
  /**
   * Gets the wanted state, not a request to toggle. For a category that is visible now, hiding it
   * passes false.
   */
  onShow: (showInCatalog: boolean) => void;
  onRename: () => void;
  onDelete: () => void;
}

/**
 * `onShow` is taken out of `actions` because the switch needs it too, so it has to be handed to
 * the menu separately.
 */
export function CategoryRow({ category, handleProps, onShow, ...actions }: CategoryRowProps) {
  const { name, productsCount, showInCatalog } = category;
  const isDesktop = useIsDesktop();
  return (
    <div className="flex min-h-16 items-center gap-1 py-2 pr-2 pl-1 sm:gap-2 sm:pr-3 sm:pl-2">
      <IconButton {...handleProps} aria-label={`Arrastar ${name}`} className="text-ink-3">
        <DotsSixVertical />
      </IconButton>
      <div className="min-w-0 grow">
        <p className="line-clamp-2 font-medium wrap-anywhere">{name}</p>
        <p className="text-caption text-ink-3">
          {countLabel(productsCount, 'produto', 'produtos')}
          {!showInCatalog && ' · oculta no catálogo'}
        </p>
      </div>
      {isDesktop && <MoveButtons name={name} {...actions} />}
      <div className="flex shrink-0 flex-col items-center gap-0.5 px-2 text-micro text-ink-3">
        <Switch
          size="sm"
          aria-label={`Mostrar ${name} no catálogo`}
          checked={showInCatalog}
          onCheckedChange={onShow}
        />
        <span aria-hidden="true">Catálogo</span>
      </div>
      <CategoryMenu category={category} onShow={onShow} {...actions} />
    </div>
  );
}

type MoveButtonsProps = Pick<CategoryRowProps, 'isFirst' | 'isLast' | 'onMove'> & { name: string };

function MoveButtons({ name, isFirst, isLast, onMove }: MoveButtonsProps) {
  return (
    <div className="flex shrink-0">
      <Tooltip content="Mover para cima">
        <IconButton
          size="sm"
          aria-label={`Mover ${name} para cima`}
          disabled={isFirst}
          onClick={() => onMove(-1)}
        >
          <ArrowUp />
        </IconButton>
      </Tooltip>
      <Tooltip content="Mover para baixo">
        <IconButton
          size="sm"
          aria-label={`Mover ${name} para baixo`}
          disabled={isLast}
          onClick={() => onMove(1)}
        >
          <ArrowDown />
        </IconButton>
      </Tooltip>
    </div>
  );
}

function CategoryMenu({
  category: { id, name, showInCatalog },
  isFirst,
  isLast,
  onMove,
  onShow,
  onRename,
  onDelete,
}: Omit<CategoryRowProps, 'handleProps'>) {
  const navigate = useNavigate();
  // The menu asks for the layout itself, so that its two move entries disappear exactly where the
  // row shows `MoveButtons`.
  const isDesktop = useIsDesktop();
  return (
    <RowMenu
      label={`Opções de ${name}`}
      items={[
        { label: 'Renomear', icon: <PencilSimple />, onSelect: onRename },
        {
          label: 'Ver produtos',
          icon: <Package />,
          // Hands the category id to the product list as the query parameter `categoria`.
          onSelect: () => navigate(withQuery(paths.products, { categoria: id })),
        },
        {
          label: showInCatalog ? 'Ocultar do catálogo' : 'Mostrar no catálogo',
          icon: showInCatalog ? <EyeSlash /> : <Eye />,
          // A menu entry has no state of its own, so the new value is derived from the prop: true
          // now gives `onShow(false)`. The switch in the row passes its new state directly.
          onSelect: () => onShow(!showInCatalog),
        },
        {
          label: 'Mover para cima',
          icon: <ArrowUp />,
          hidden: isDesktop || isFirst,
          onSelect: () => onMove(-1),
        },
        {
          label: 'Mover para baixo',
          icon: <ArrowDown />,
          hidden: isDesktop || isLast,
          onSelect: () => onMove(1),
        },
        'separator',
        { label: 'Excluir', icon: <Trash />, tone: 'danger', onSelect: onDelete },
      ]}
    />
  );
}
