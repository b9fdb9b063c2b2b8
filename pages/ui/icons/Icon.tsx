import { drawings, type IconName } from './drawings.ts';
import './Icon.css';

const pixels = { xs: 14, sm: 16, md: 20, lg: 22, xl: 28 };

type Drawings = Readonly<Record<string, readonly [regular: string, bold: string, filled: string]>>;
let available: Drawings = {};

export function provideDrawings(provided: Drawings) {
  available = provided;
}

export interface IconProps {
  name: IconName;
  size?: keyof typeof pixels | number | undefined;
  /** The filled twin says "chosen" or "on". */
  filled?: boolean | undefined;
  className?: string | undefined;
  /** Names the icon for everybody. Without it the icon is decoration. */
  title?: string | undefined;
  'aria-hidden'?: boolean | undefined;
}

export function Icon({ name, size = 'md', filled, className = '', title, 'aria-hidden': hidden = !title }: IconProps) {
  const side = typeof size === 'number' ? size : pixels[size];
  const [regular, bold, fill] = available[drawings[name]] ?? [];
  return (
    <svg
      className={`ui-icon ${className}`}
      viewBox="0 0 256 256"
      width={side}
      height={side}
      aria-hidden={hidden}
      aria-label={title}
      role={hidden ? undefined : 'img'}
    >
      {title && <title>{title}</title>}
      <path d={filled ? fill : side < 16 ? bold : regular} />
    </svg>
  );
}
