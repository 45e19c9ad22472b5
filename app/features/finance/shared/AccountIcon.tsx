/*
 * Draws the round-cornered tile that represents a finance account, with an icon picked by account
 * type and an optional background color. The tile is hidden from screen readers, so the account
 * has to be named in text next to it.
 */
import type { FinanceAccountType } from '@torvi/contracts';
import { cx } from '@torvi/ui';
import type { ComponentType } from 'react';
import Bank from '~icons/ph/bank-fill';
import CreditCard from '~icons/ph/credit-card-fill';
import Money from '~icons/ph/money-fill';
import PiggyBank from '~icons/ph/piggy-bank-fill';
import Wallet from '~icons/ph/wallet-fill';

/**
 * The `Record` type demands an icon for each account type, so a type added to the contract fails
 * to compile until it has one here.
 */
export const accountTypeIcons: Readonly<Record<FinanceAccountType, ComponentType>> = {
  cash: Money,
  bank: Bank,
  digital_wallet: Wallet,
  credit_card: CreditCard,
  other: PiggyBank,
};

const sizeClasses = {
  sm: 'size-7 rounded-sm [&_svg]:size-4',
  md: 'size-9 rounded-md [&_svg]:size-4.5',
  lg: 'size-11 rounded-lg [&_svg]:size-5.5',
};

interface AccountIconProps {
  /** Type of the account. `unassigned` stands for money without an account. */
  type: FinanceAccountType | 'unassigned';
  /**
   * Background of the tile. Null or empty: the soft primary colors apply. Ignored for
   * `unassigned`, which shows a "?" in the warning color.
   */
  color?: string | null | undefined;
  size?: keyof typeof sizeClasses | undefined;
  className?: string | undefined;
}

export function AccountIcon({ type, color, size = 'md', className }: AccountIconProps) {
  const Icon = type === 'unassigned' ? null : accountTypeIcons[type];
  return (
    <span
      aria-hidden="true"
      style={Icon && color ? { backgroundColor: color } : undefined}
      className={cx(
        'grid shrink-0 place-items-center font-semibold',
        sizeClasses[size],
        !Icon
          ? 'bg-surface text-warning'
          : color
            ? 'text-on-primary'
            : 'bg-primary-soft text-primary-strong',
        className,
      )}
    >
      {Icon ? <Icon /> : '?'}
    </span>
  );
}
