/*
 * Renders one banner: its image, the buttons for order and removal, and fields for title and link.
 * It keeps no state of its own. Each edit leaves through a callback, and the changed banner comes
 * back as props from BannersCard, which holds the list in the form.
 */
import { catalogLengths } from '@torvi/contracts';
import { Badge, IconButton, InputField, type SortableHandleProps } from '@torvi/ui';
import ArrowDown from '~icons/ph/arrow-down';
import ArrowUp from '~icons/ph/arrow-up';
import DotsSixVertical from '~icons/ph/dots-six-vertical-bold';
import Trash from '~icons/ph/trash';
import type { BannerDraft } from './identityForm.ts';

interface BannerItemProps {
  banner: BannerDraft;
  /**
   * Counted from 0, while the user sees index + 1.
   */
  index: number;
  /** Number of all banners, shown as in "1 de 8". */
  count: number;
  /**
   * Spread on the grip button, so the banner is dragged by that button. The aria-label follows the
   * spread and therefore wins over one in these props.
   */
  handleProps: SortableHandleProps;
  /**
   * Gets a relative step: -1 is up, 1 is down. The disabled buttons keep the target inside the
   * list: of 3 banners, index 0 can't move up and index 2 can't move down.
   */
  onMove: (step: -1 | 1) => void;
  onRemove: () => void;
  /**
   * Gets only the text that changed, so the parent must merge it into the banner. The link is
   * trimmed on every change; the title is passed on as typed.
   */
  onChange: (texts: Partial<Pick<BannerDraft, 'title' | 'link'>>) => void;
}

export function BannerItem({
  banner: { imageUrl, title, link },
  index,
  count,
  handleProps,
  onMove,
  onRemove,
  onChange,
}: BannerItemProps) {
  // Used in the labels and to find the last banner: with index 2 and count 3, place is 3 and
  // equals count, so moving down is disabled.
  const place = index + 1;
  // An empty title would leave the image without alternative text, so "Banner 1" and so on stand
  // in for it. The image isn't draggable, which keeps the browser's own image dragging out of the
  // way of sorting.
  return (
    <div className="overflow-hidden rounded-xl bg-surface inset-ring inset-ring-line">
      <div className="aspect-16/6 bg-surface-2">
        <img
          src={imageUrl}
          alt={title || `Banner ${place}`}
          loading="lazy"
          draggable={false}
          className="size-full object-cover"
        />
      </div>
      <div className="grid gap-2 p-3 pt-1.5">
        <div className="-mx-1.5 flex items-center gap-0.5">
          <IconButton
            {...handleProps}
            aria-label={`Arrastar banner ${place}`}
            className="text-ink-3"
          >
            <DotsSixVertical />
          </IconButton>
          <Badge className="mr-auto">
            {place} de {count}
          </Badge>
          <IconButton
            aria-label={`Mover para cima o banner ${place}`}
            title="Mover para cima"
            disabled={index === 0}
            onClick={() => onMove(-1)}
          >
            <ArrowUp />
          </IconButton>
          <IconButton
            aria-label={`Mover para baixo o banner ${place}`}
            title="Mover para baixo"
            disabled={place === count}
            onClick={() => onMove(1)}
          >
            <ArrowDown />
          </IconButton>
          <IconButton
            variant="danger"
            aria-label={`Remover banner ${place}`}
            title="Remover banner"
            onClick={onRemove}
          >
            <Trash />
          </IconButton>
        </div>
        <div className="grid gap-3 sm:grid-cols-2 lg:max-xl:grid-cols-1">
          <InputField
            label="Título (opcional)"
            value={title}
            maxLength={catalogLengths.bannerTitle}
            placeholder="Ex.: Nova coleção"
            onChange={({ target }) => onChange({ title: target.value })}
          />
          <InputField
            label="Link (opcional)"
            hint="Página ou produto que abre ao tocar."
            value={link}
            maxLength={catalogLengths.bannerLink}
            inputMode="url"
            placeholder="https://..."
            onChange={({ target }) => onChange({ link: target.value.trim() })}
          />
        </div>
      </div>
    </div>
  );
}
