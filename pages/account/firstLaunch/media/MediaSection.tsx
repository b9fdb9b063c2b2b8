/*
 * Frames one device check: a heading with an optional hint and state tag, the controls, and an
 * alert below them when something is wrong.
 */
import type { ReactNode } from 'react';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';

interface MediaSectionProps {
  title: string;
  hint?: string | undefined;
  /** How it stands, in a word or two. */
  state?: string | false | undefined;
  tone?: 'success' | 'neutral' | 'danger' | undefined;
  /** Explains what is in the way. */
  fault?: string | false | undefined;
  children: ReactNode;
}

/**
 * The status element is rendered even without a state, because screen readers announce changes
 * reliably in a live region that was there before. Success adds an icon, so that it doesn't rest
 * on colour alone.
 */
export const MediaSection = ({ title, hint, state, tone = 'neutral', fault, children }: MediaSectionProps) => (
  <section className="account-media" aria-label={title}>
    <GroupHeading
      hint={hint}
      action={
        <span role="status">
          {state && (
            <Tag tone={tone} size="m">
              {tone === 'success' && <Icon name="checkCircle" size={13} filled />}
              {state}
            </Tag>
          )}
        </span>
      }
    >
      {title}
    </GroupHeading>
    {children}
    {fault && <p role="alert">{fault}</p>}
  </section>
);
