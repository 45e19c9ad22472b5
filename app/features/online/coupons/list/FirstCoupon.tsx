/*
 * Fills the coupon list's place when a store has no coupons. One button opens an empty form, and
 * each row below it opens the same form with a template's key in the address. The rows come from
 * `couponTemplates`, so a template added there appears here too.
 */
import { Button, EmptyState, IconTile, IlloCoupons, ListGroup } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import CaretRight from '~icons/ph/caret-right-bold';
import HandHeart from '~icons/ph/hand-heart-fill';
import Plus from '~icons/ph/plus-bold';
import Ticket from '~icons/ph/ticket-fill';
import Truck from '~icons/ph/truck-fill';
import UserPlus from '~icons/ph/user-plus-fill';
import { couponTemplates } from '../shared/couponTemplates.ts';

/**
 * Keyed by the `key` of each entry in `couponTemplates`, so renaming a key there means renaming it
 * here.
 */
const icons: Record<string, typeof Ticket> = {
  'primeira-compra': UserPlus,
  'frete-gratis': Truck,
  'volte-sempre': HandHeart,
};

/** Introduces coupons to a store that has none yet, and offers three templates. */
export function FirstCoupon() {
  // The rows pass on only the key, not the values: the second template links to the new coupon
  // path with `?modelo=frete-gratis`, and `couponFromTemplate` turns such a key into form values.
  return (
    <div className="mx-auto grid w-full max-w-130 grid-cols-1">
      <EmptyState
        illustration={<IlloCoupons />}
        title="Crie seu primeiro cupom"
        description="Cupons atraem clientes novos e fazem quem já comprou voltar. Divulgue no Instagram, no WhatsApp e no catálogo."
        actions={
          <Button asChild size="lg">
            <Link to={paths.newCoupon}>
              <Plus />
              Criar cupom
            </Link>
          </Button>
        }
        className="pt-4 pb-8"
      />
      <h2 className="mb-2.5 font-semibold">Ou comece com um modelo</h2>
      <ListGroup inset>
        {couponTemplates.map(({ key, title, description }) => {
          // A template without an entry in `icons` still gets a picture, the plain ticket.
          const Icon = icons[key] ?? Ticket;
          return (
            <Link
              key={key}
              to={{ pathname: paths.newCoupon, search: `?modelo=${key}` }}
              className="-outline-offset-2 flex items-center gap-3 px-4 py-3 transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3"
            >
              <IconTile className="size-11">
                <Icon />
              </IconTile>
              <span className="min-w-0 grow">
                <span className="block font-medium">{title}</span>
                <span className="block text-caption text-ink-3">{description}</span>
              </span>
              <CaretRight aria-hidden="true" className="size-4 shrink-0 text-ink-3" />
            </Link>
          );
        })}
      </ListGroup>
    </div>
  );
}
