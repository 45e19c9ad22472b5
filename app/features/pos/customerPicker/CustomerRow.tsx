import { type Customer, formatMoney, formatPhone } from '@torvi/contracts';
import { Avatar, cx, ListItem } from '@torvi/ui';
import { useBalance } from '../shared/useBalance.ts';

interface CustomerRowProps {
  customer: Customer;
  isSelected: boolean;
  onPick: (customer: Customer) => void;
}

export function CustomerRow({ customer, isSelected, onPick }: CustomerRowProps) {
  const { name, phone, email } = customer;
  const balanceCents = useBalance(customer);
  return (
    <ListItem
      leading={<Avatar name={name} size={38} />}
      title={<span className="line-clamp-2 whitespace-normal narrow:line-clamp-3">{name}</span>}
      subtitle={phone ? formatPhone(phone) : email}
      trailing={balanceCents !== 0 && <Balance cents={balanceCents} />}
      chevron={false}
      onClick={() => onPick(customer)}
      // On very narrow phones, the avatar is hidden to leave more room for the name.
      className={cx('narrow:*:first:hidden', isSelected && 'bg-primary-soft')}
    />
  );
}

function Balance({ cents }: { cents: number }) {
  const owes = cents < 0;
  return (
    <span className={cx('font-semibold', owes ? 'text-danger' : 'text-primary-strong')}>
      {/* On phones, this label is placed above the amount, to leave more room for the name. */}
      <span className="max-md:block">{owes ? 'Deve' : 'Crédito'}</span>{' '}
      {formatMoney(Math.abs(cents))}
    </span>
  );
}
