import { type ComponentProps, type ReactNode, useId } from 'react';
import { WindowStrip } from '#shell/entrance/WindowStrip.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { StateMark } from '#ui/notices/StateMark.tsx';
import './StartupCard.css';

interface StartupCardProps extends ComponentProps<'main'> {
  icon: IconName;
  tone?: 'accent' | 'danger';
  eyebrow?: string;
  title: string;
  titleId?: string;
  children: ReactNode;
}

/** The one thing in a window whose application can't be shown. It is read out at once. */
export function StartupCard({
  icon,
  tone = 'accent',
  eyebrow,
  title,
  titleId,
  className = '',
  children,
  ...rest
}: StartupCardProps) {
  const ownId = useId();
  const headingId = titleId ?? ownId;
  return (
    <>
      <WindowStrip />
      <main {...rest} role="alert" className={`app-startup ${className}`}>
        <section className="app-startup-card" aria-labelledby={headingId}>
          <StateMark icon={icon} tone={tone} />
          {eyebrow && <p className="app-startup-eyebrow">{eyebrow}</p>}
          <h1 id={headingId}>{title}</h1>
          {children}
        </section>
      </main>
    </>
  );
}
