import 'react';

/** Allows CSS variables in React's `style` prop. */
declare module 'react' {
  interface CSSProperties {
    [variable: `--${string}`]: string | number | undefined;
  }
}
