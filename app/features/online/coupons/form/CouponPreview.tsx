/*
 * Renders form values the way a customer would meet the coupon: a catalogue banner, a ticket in
 * the cart with example amounts, and a list of rules. `CouponPreview` works out the code and the
 * badge text once and hands both to the ticket, so banner and ticket can't disagree. The amounts
 * and the rule texts are computed in `couponPreview.ts`. Nothing here keeps state, so the preview
 * follows the form with each render.
 */
import { formatMoney } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { ReactNode } from 'react';
import Check from '~icons/ph/check-bold';
import CheckCircle from '~icons/ph/check-circle-fill';
import Ticket from '~icons/ph/ticket-fill';
import { readableTextColor } from '../../shared/colors.ts';
import type { CouponForm } from '../shared/couponForm.ts';
import { couponBadge } from '../shared/couponTexts.ts';
import { couponRules, offerOf, sampleOrder } from './couponPreview.ts';

interface CouponPreviewProps {
  coupon: CouponForm;
  /** Accent colour of the catalogue, used for its banners. */
  accentColor: string;
}

/**
 * Each rule text is also the React key of its list item, so `couponRules` must not return the same
 * text twice for one coupon.
 */
export function CouponPreview({ coupon, accentColor }: CouponPreviewProps) {
  // An empty code field holds an empty string, which `??` would let through; `||` replaces it with
  // the placeholder, so that neither banner nor ticket shows a gap.
  const code = coupon.code || 'SEUCUPOM';
  // The ticket shows the badge in every case, the banner only when the coupon has no description.
  const badge = couponBadge(offerOf(coupon));
  // The channel has to be tested as well, because `PlacesCard` shows its switch as off for 'pos'
  // without writing `showInCatalog`. With `showInCatalog` true and channel 'pos', the result is
  // false.
  const hasBanner = coupon.showInCatalog && coupon.channel !== 'pos';

  return (
    <section aria-label="Como o cliente vê" className="grid grid-cols-1 gap-3.5">
      <header>
        <h2 className="font-semibold text-title">Como o cliente vê</h2>
        <p className="text-caption text-ink-3">Exemplo com um pedido fictício.</p>
      </header>
      {hasBanner && (
        <div>
          <p className="mb-1.5 text-caption text-ink-2">Banner no catálogo</p>
          <p
            className="inset-ring inset-ring-line-strong flex items-center gap-2.5 rounded-xl px-3.5 py-3 font-medium text-label"
            style={{ backgroundColor: accentColor, color: readableTextColor(accentColor) }}
          >
            <Ticket aria-hidden="true" className="size-5 shrink-0" />
            <span className="min-w-0 wrap-anywhere">
              Use o cupom <span className="font-bold font-mono">{code}</span>
              {coupon.description ? ` · ${coupon.description}` : ` e ganhe ${badge}`}
            </span>
          </p>
        </div>
      )}
      <div>
        <p className="mb-1.5 text-caption text-ink-2">No carrinho</p>
        <CouponTicket coupon={coupon} code={code} badge={badge} />
      </div>
      <ul className="grid gap-1.5 px-1 text-ink-2 text-label">
        {couponRules(coupon).map((rule) => (
          <li key={rule} className="flex gap-2">
            <Check aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-success" />
            {rule}
          </li>
        ))}
      </ul>
    </section>
  );
}

interface CouponTicketProps {
  coupon: CouponForm;
  /**
   * Already has the placeholder filled in, so it isn't empty here. From 23 characters on, it is
   * set in the smaller text size.
   */
  code: string;
  /**
   * Its length picks the text size: up to 12 characters the largest, 13 to 16 the middle one, from
   * 17 the smallest. The test for 16 must come first, because a badge of 20 characters also passes
   * the test for 12.
   */
  badge: string;
}

/**
 * Shows the coupon as a ticket with a round notch in its left and right edge. The CSS variable `--cut` is the distance
 * from the top to these notches.
 */
function CouponTicket({ coupon, code, badge }: CouponTicketProps) {
  // No amount is calculated in this component, so the rows add up only as far as `sampleOrder`
  // makes them. With free shipping the discount row is left out, and the gain shows in the
  // delivery row instead.
  const order = sampleOrder(coupon);
  // The mask consists of two gradients, one per notch. Each is 51% wide, so they overlap in the
  // middle and leave no visible seam. The upper part takes its height from the same `--cut`, which
  // keeps the notches level with the dashed line; change the variable, not one of the two places.
  return (
    <div
      data-theme="dark"
      className="overflow-clip rounded-3xl bg-dark text-ink [--cut:7.625rem] [mask:radial-gradient(circle_0.5625rem_at_0_var(--cut),transparent_98%,#000)_0_0/51%_100%_no-repeat,radial-gradient(circle_0.5625rem_at_100%_var(--cut),transparent_98%,#000)_100%_0/51%_100%_no-repeat]"
    >
      <div className="ink-glow flex h-(--cut) flex-col px-5.5 pt-4.5">
        <p
          className={cx(
            'cut font-bold text-accent leading-12 tabular-nums',
            badge.length > 16
              ? 'text-figure-lg'
              : badge.length > 12
                ? 'text-figure-xl'
                : 'text-figure-hero',
          )}
        >
          {badge}
        </p>
        <p className="mt-1.5 flex items-center gap-2">
          <CheckCircle
            role="img"
            aria-label="Cupom aplicado"
            className="size-5 shrink-0 text-accent"
          />
          <span
            className={cx(
              'cut font-mono font-semibold',
              code.length > 22 ? 'text-caption' : 'text-input',
            )}
          >
            {code}
          </span>
        </p>
      </div>
      <dl className="mx-5.5 grid gap-2 border-dark-3 border-t-2 border-dashed pt-4 pb-5 text-label">
        <Row label="Subtotal">{formatMoney(order.subtotalCents)}</Row>
        {coupon.discountType !== 'free_shipping' && (
          <Row label="Desconto do cupom" isGain>
            − {formatMoney(order.discountCents)}
          </Row>
        )}
        <Row label="Entrega" isGain={order.isDeliveryFree}>
          {order.isDeliveryFree ? (
            <>
              <s className="font-normal text-ink-2">{formatMoney(order.deliveryFeeCents)}</s> Grátis
            </>
          ) : (
            formatMoney(order.deliveryFeeCents)
          )}
        </Row>
        <div className="mt-1 flex items-baseline justify-between gap-3 border-dark-line border-t pt-3 font-semibold">
          <dt className="text-body">Total</dt>
          <dd className="font-figures text-figure-xl tabular-nums">
            {formatMoney(order.totalCents)}
          </dd>
        </div>
      </dl>
    </div>
  );
}

interface RowProps {
  label: string;
  /**
   * Highlights an amount in the customer's favour: the coupon discount, and the delivery fee when
   * it is waived.
   */
  isGain?: boolean;
  children: ReactNode;
}

function Row({ label, isGain = false, children }: RowProps) {
  return (
    <div className="flex justify-between gap-3">
      <dt className="text-ink-2">{label}</dt>
      <dd className={cx('tabular-nums', isGain && 'font-semibold text-accent')}>{children}</dd>
    </div>
  );
}
