import type { ComponentProps, ReactNode } from 'react';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { StateMark } from '#ui/notices/StateMark.tsx';
import './AuthCard.css';

interface AuthCardProps extends Omit<ComponentProps<'section'>, 'title'> {
  /** In place of the product's mark. */
  icon?: IconName | undefined;
  tone?: 'accent' | 'warning';
  eyebrow?: string;
  title: string;
  subtitle?: ReactNode;
}

export function AuthCard({ icon, tone, eyebrow, title, subtitle, className = '', children, ...rest }: AuthCardProps) {
  return (
    <section {...rest} className={`shell-auth-card ${className}`}>
      <header>
        {icon ? <StateMark icon={icon} tone={tone} /> : <BrandMark size={40} />}
        {eyebrow && <p className="shell-auth-card-eyebrow">{eyebrow}</p>}
        <h1 tabIndex={-1}>{title}</h1>
        {subtitle && <p>{subtitle}</p>}
      </header>
      {children}
    </section>
  );
}
