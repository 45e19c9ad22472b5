import { type ComponentProps, cloneElement, type ReactElement, type ReactNode } from 'react';
import { cx } from '../lib/cx.ts';
import { type ButtonLook, buttonClasses } from './buttonClasses.ts';
import { Spinner } from './Spinner.tsx';

interface PlainButtonProps extends ButtonLook, ComponentProps<'button'> {
  asChild?: false;
  /** Shows that the action runs; the button cannot be pressed meanwhile. */
  loading?: boolean | undefined;
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
}

interface ChildButtonProps extends ButtonLook, Omit<ComponentProps<'button'>, 'children' | 'type'> {
  /** Gives the look to the child instead, typically a link. */
  asChild: true;
  children: ReactElement<{ className?: string }>;
}

export type ButtonProps = PlainButtonProps | ChildButtonProps;

export function Button({ variant, size, block, className, ...props }: ButtonProps) {
  const classes = cx(buttonClasses({ variant, size, block }), className);

  if (props.asChild) {
    const { asChild, children, disabled, ...rest } = props;
    return cloneElement(children, { ...rest, className: cx(classes, children.props.className) });
  }

  const { asChild, loading, leftIcon, rightIcon, disabled, children, ...rest } = props;
  return (
    <button
      type="button"
      {...rest}
      className={classes}
      disabled={disabled || loading}
      aria-busy={loading || undefined}
    >
      {loading && !leftIcon && !rightIcon ? (
        // Without an icon whose room it could take, it borrows from the padding at both sides: the width stays.
        <span className="-mx-[0.7em] inline-flex min-w-0 items-center gap-[0.5em]">
          <Spinner className="size-[0.9em]" />
          {children}
        </span>
      ) : (
        <>
          {loading ? <Spinner /> : leftIcon}
          {children}
          {!loading && rightIcon}
        </>
      )}
    </button>
  );
}
