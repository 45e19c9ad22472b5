/*
 * Draws one coupon of the list with its actions. `CouponCard` lays out the ticket and holds the
 * copy and share actions, which its buttons and its menu have in common. The facts, the usage
 * figures and the switch are separate components that receive the same coupon. The switch changes
 * the coupon on the server by itself, whereas deletion is left to the parent through `onDelete`.
 */
import { type Coupon, formatInteger, formatMoneyShort, whatsappLink } from '@torvi/contracts';
import { Badge, cx, IconButton, ProgressBar, RowMenu, Switch, toast } from '@torvi/ui';
import { useId } from 'react';
import { Link, useNavigate } from 'react-router';
import { openLink } from '#core/browser/openLink.ts';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { Money } from '#core/money/Money.tsx';
import { paths } from '#core/navigation/paths.ts';
import { FactLine } from '#core/page/FactLine.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import CashRegister from '~icons/ph/cash-register';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';
import Globe from '~icons/ph/globe-simple';
import PencilSimple from '~icons/ph/pencil-simple';
import Storefront from '~icons/ph/storefront';
import Trash from '~icons/ph/trash';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { useSetCouponActive } from '../../api/coupons.ts';
import { couponStatusMeta } from '../shared/couponStatus.ts';
import {
  couponBadge,
  couponChannelLabels,
  couponDateLine,
  couponInvitation,
  couponSummary,
} from '../shared/couponTexts.ts';
import { CouponWorth } from './CouponWorth.tsx';
import { Ticket } from './Ticket.tsx';

/**
 * Has an icon for each channel, so a new channel needs an entry here before `CouponFacts` can draw
 * it.
 */
const channelIcons = { all: Storefront, catalog: Globe, pos: CashRegister };

interface CouponCardProps {
  coupon: Coupon;
  /**
   * Called when the user picks the menu item. The card itself neither asks for confirmation nor
   * removes anything.
   */
  onDelete: () => void;
}

/** Shows a coupon as a horizontal ticket, with buttons to copy, share and switch it on or off. */
export function CouponCard({ coupon, onDelete }: CouponCardProps) {
  const { id, code, status, channel } = coupon;
  // Is null for a store without a catalogue, hence the optional access below.
  const { catalog } = useMe();
  const navigate = useNavigate();
  const { wasCopied, copyText } = useCopyWithToast();
  // The two ids build the link's accessible name: its own `aria-label` with code and discount,
  // followed by the facts inside it. With the label alone, a screen reader would skip those facts.
  const linkId = useId();
  const factsId = useId();
  const { label, tone, stub } = couponStatusMeta[status];

  const copy = () => copyText(code, `Código ${code} copiado!`);
  // The invitation gets the catalogue's address only if the catalogue takes coupons and this one
  // isn't limited to the till. Otherwise it is built from the code alone.
  const isForCatalog = catalog?.takesCoupons && channel !== 'pos';
  const invitation = couponInvitation(code, isForCatalog ? catalog.url : undefined);
  // On narrow screens the share button is hidden, and the menu item that calls this function takes
  // its place.
  const share = () => openLink(whatsappLink(null, invitation));

  return (
    <Ticket stub={<CouponWorth {...coupon} />} stubClass={stub}>
      <div className="flex items-center narrow:flex-wrap justify-between gap-2 px-3.5 pt-2 sm:px-4">
        <button
          type="button"
          title="Copiar código"
          aria-label={`Copiar código ${code}`}
          onClick={copy}
          className="touch-area -mx-1.5 flex min-h-9 min-w-0 items-center gap-2 rounded-sm px-1.5 text-left transition-colors duration-fast hover:bg-surface-2"
        >
          <span
            className={cx(
              'wrap-anywhere font-bold font-mono leading-5',
              code.length > 14 ? 'text-label' : 'text-input',
            )}
          >
            {code}
          </span>
          <span aria-hidden="true" className="shrink-0 text-ink-3 [&>svg]:size-4">
            {wasCopied ? <Check className="text-success" /> : <Copy />}
          </span>
        </button>
        <Badge tone={tone}>{label}</Badge>
      </div>
      <Link
        id={linkId}
        to={paths.coupon(id)}
        aria-label={`Editar cupom ${code}, ${couponBadge(coupon)}`}
        aria-labelledby={`${linkId} ${factsId}`}
        // A click on the coloured left end of the ticket opens this link too.
        className="-outline-offset-2 grow px-3.5 pt-0.5 pb-3 transition-colors duration-fast after:absolute after:inset-y-0 after:left-0 after:w-(--cut) hover:bg-surface-2 active:bg-surface-3 sm:px-4"
      >
        <span id={factsId} className="text-pretty">
          <CouponFacts coupon={coupon} />
        </span>
      </Link>
      <CouponUse coupon={coupon} />
      <div className="flex items-center narrow:justify-between border-line border-t py-0.5 pr-1.5 pl-3.5 sm:pl-4">
        <CouponSwitch coupon={coupon} />
        <IconButton
          aria-label={`Compartilhar ${code} no WhatsApp`}
          title="Compartilhar no WhatsApp"
          onClick={share}
          className="ml-auto text-success narrow:hidden"
        >
          <WhatsappLogo />
        </IconButton>
        <RowMenu
          label={`Mais ações do cupom ${code}`}
          items={[
            {
              label: 'Editar',
              icon: <PencilSimple />,
              onSelect: () => navigate(paths.coupon(id)),
            },
            { label: 'Copiar código', icon: <Copy />, onSelect: copy },
            { label: 'Compartilhar no WhatsApp', icon: <WhatsappLogo />, onSelect: share },
            'separator',
            { label: 'Excluir', icon: <Trash />, tone: 'danger', onSelect: onDelete },
          ]}
        />
      </div>
    </Ticket>
  );
}

/**
 * Shows the description, or a summary made from the coupon's values if there is none. Facts that
 * don't apply are passed as null or false: an empty date line, for example, becomes null, and a
 * minimum order of 0 is left out like a missing one.
 */
function CouponFacts({ coupon }: { coupon: Coupon }) {
  const { channel, description, minOrderCents, firstPurchaseOnly, showInCatalog } = coupon;
  // The stored dates are instants, and the store's time zone decides which day they fall on.
  const { timezone } = useMe().company;
  // Needs a capital letter, because JSX takes a lower-case name for an HTML element.
  const ChannelIcon = channelIcons[channel];
  const dates = couponDateLine(coupon, timezone);
  return (
    <>
      <span className="line-clamp-2 text-label wrap-anywhere">
        {description ?? couponSummary(coupon)}
      </span>
      <span className="mt-1 flex gap-1 text-caption text-ink-3">
        <ChannelIcon aria-hidden="true" className="mt-px size-4 shrink-0" />
        <FactLine
          facts={[
            couponChannelLabels[channel],
            dates || null,
            minOrderCents ? `Mín. ${formatMoneyShort(minOrderCents)}` : null,
            firstPurchaseOnly && '1ª compra',
            showInCatalog && (
              <span key="shown" className="font-medium text-primary-strong">
                Divulgado
              </span>
            ),
          ]}
        />
      </span>
    </>
  );
}

/**
 * Shows how often the coupon was used and what it has cost in discounts. The bar and the text
 * after the count appear only if there is a limit, since without one there is nothing to measure
 * the uses against.
 */
function CouponUse({ coupon }: { coupon: Coupon }) {
  const { redemptionsCount, maxRedemptions, totalDiscountCents } = coupon;
  // Percentage of the limit: 30 uses of 40 give 75. One use of 50 gives 2, which the bar below
  // draws as 3. The check also avoids a division by zero.
  const used = maxRedemptions ? Math.round((redemptionsCount / maxRedemptions) * 100) : 0;
  // On phones, each figure stands beside its label instead of below it.
  const cell = 'max-sm:flex max-sm:items-baseline max-sm:gap-1.5';
  return (
    <dl className="flex flex-wrap justify-between gap-x-3 border-line border-t border-dashed px-3.5 py-2 sm:px-4">
      <div className={cell}>
        <dt className="text-caption text-ink-3">Usos</dt>
        <dd>
          <span className="font-figures font-semibold text-figure-md tabular-nums">
            {formatInteger(redemptionsCount)}
          </span>
          {maxRedemptions !== null && (
            <span className="text-caption text-ink-3">{` de ${formatInteger(maxRedemptions)}`}</span>
          )}
        </dd>
      </div>
      <div className={cx(cell, 'sm:text-right')}>
        <dt className="text-caption text-ink-3">
          Descontos<span className="max-sm:sr-only"> concedidos</span>
        </dt>
        <dd>
          <Money cents={totalDiscountCents} />
        </dd>
      </div>
      {maxRedemptions !== null && (
        <ProgressBar
          size="sm"
          // At least 3 %, so that even a single use is visible.
          value={Math.max(used, 3)}
          max={100}
          tone={used >= 100 ? 'warning' : 'primary'}
          className="mt-1.5 w-full"
        />
      )}
    </dl>
  );
}

/**
 * Switches the coupon on or off and shows the new position before the server has answered. The
 * accessible name says what a click will do, while the visible text says how things stand.
 */
function CouponSwitch({ coupon: { id, code, isActive } }: { coupon: Coupon }) {
  const { isPending, variables, mutateAsync } = useSetCouponActive();
  // During a request, the position comes from what was asked for. Afterwards it comes from the
  // coupon again, so a refused change moves the switch back without further code.
  const isOn = isPending ? variables.isActive : isActive;
  const switchId = useId();

  function flip() {
    // `aria-disabled` doesn't block clicks, so a second click during the request has to be ignored
    // here. Otherwise it would send the opposite value while the first is still on its way.
    if (isPending) return;
    // The coupon may leave the current tab, and this card with it, before the response arrives. Callbacks of `mutate`
    // wouldn't run then.
    void mutateAsync({ id, isActive: !isOn }).then(
      (saved) => toast.success(`Cupom ${code} ${saved.isActive ? 'ativado' : 'desativado'}`),
      () => {},
    );
  }
  return (
    <label
      htmlFor={switchId}
      className="flex min-h-11 cursor-pointer items-center gap-2.5 pr-3 text-ink-2 text-label"
    >
      <Switch
        id={switchId}
        size="sm"
        aria-label={`${isOn ? 'Desativar' : 'Ativar'} cupom ${code}`}
        checked={isOn}
        // Not `disabled`, which would take the keyboard focus away.
        aria-disabled={isPending}
        onCheckedChange={flip}
      />
      {isOn ? 'Ligado' : 'Desligado'}
    </label>
  );
}
