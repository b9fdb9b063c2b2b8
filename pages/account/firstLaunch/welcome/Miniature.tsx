import type { ComponentProps, ReactNode } from 'react';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './Miniature.css';

interface MiniatureProps extends ComponentProps<'div'> {
  label: string;
  title: string;
  places: readonly { readonly icon: IconName; readonly name: string; readonly isOpen?: boolean }[];
  /** What the open place shows. */
  children: ReactNode;
}

/** The window in small. It takes the attributes by which the document is styled, and shows them. */
export const Miniature = ({ label, title, places, children, ...rest }: MiniatureProps) => (
  <div {...rest} className="account-miniature" role="img" aria-label={label}>
    <header>
      <BrandMark size={16} />
      {title}
      <i />
      <i />
      <i />
    </header>
    <ul className="ui-path-nav">
      {places.map(({ icon, name, isOpen }) => (
        <li key={name} className="ui-path" aria-current={isOpen}>
          <Icon name={icon} size={17} filled={isOpen} />
          {name}
        </li>
      ))}
    </ul>
    <div>{children}</div>
  </div>
);
