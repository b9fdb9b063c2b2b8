import type { MouseEvent } from 'react';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { ProfilePreview } from '../../links/linkPreview.ts';
import './card.css';

interface ProfileShareCardProps {
  preview: ProfilePreview;
  /** Told before the profile opens. */
  onNavigate?: (() => void) | undefined;
}

export function ProfileShareCard({ preview, onNavigate }: ProfileShareCardProps) {
  const { t, locale } = useTranslation('common');
  const shell = useShell();
  const { userId, displayName, handle, avatarUrl, shortTitle, followerCount, visibility } = preview;
  const isPublic = visibility === 'public';
  function open(event: MouseEvent) {
    // With one of these keys the address opens like any other.
    if (event.metaKey || event.ctrlKey || event.shiftKey || event.altKey) return;
    event.preventDefault();
    event.stopPropagation();
    onNavigate?.();
    const person = { displayName, username: handle, avatarUrl: avatarUrl ?? undefined };
    void openProfile(shell, userId, person);
  }
  return (
    <article className="chat-card" data-kind="profile">
      <MemberAvatar member={{ userId, displayName, avatarUrl }} size={48} imageAlt="" />
      <div>
        <strong>{displayName}</strong>
        <small>
          @{handle}
          {isPublic && shortTitle && ` · ${shortTitle}`}
        </small>
        {isPublic && followerCount !== null && (
          <small>{t('preview.followers', { count: followerCount, people: writeNumber(followerCount, locale) })}</small>
        )}
      </div>
      <a href={buildPublicUrl({ kind: 'profile', handle })} onClick={open}>
        {t('preview.viewProfile')}
      </a>
    </article>
  );
}
