import 'react';

declare module 'react' {
  /** Lets `style` hand values over to a style sheet. */
  interface CSSProperties {
    [name: `--${string}`]: string | number | undefined;
  }
}
