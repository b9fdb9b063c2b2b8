import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useUnmissed } from '#core/loading/useUnmissed.ts';
import { isUuid } from '#core/values/isUuid.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { Badge } from '#ui/people/Badge.tsx';
import './FoundingBadge.css';
import { type Founder, foundingBadges } from './foundingBadges.ts';

interface FoundingBadgeProps {
  kind: Founder;
  subjectId: string;
  /** Where it came with something else, so that nobody has to ask. */
  awarded?: boolean | undefined;
  /** Beside a name, where there is room for an icon only. */
  small?: boolean;
}

const looks = {
  FOUNDING_COMMUNITY: { icon: 'shieldCheck', label: 'founding.community', text: 'founding.communityBody' },
  FOUNDING_STREAMER: { icon: 'broadcast', label: 'founding.streamer', text: 'founding.streamerBody' },
} as const;

/** Marks a community or a streamer that was there from the start; nothing for all others. */
export function FoundingBadge({ kind, subjectId, awarded, small = false }: FoundingBadgeProps) {
  const { t } = useTranslation('profile');
  const isAsked = awarded === undefined && isUuid(subjectId);
  const found = useLoaded(isAsked ? `${kind}:${subjectId}` : undefined, () =>
    foundingBadges.lookupFoundingBadge(kind, subjectId),
  );
  // It says nothing that anybody decides by.
  useUnmissed(found);
  const { reload } = found;
  useEffect(() => {
    if (!isAsked) return;
    window.addEventListener('focus', reload);
    return () => window.removeEventListener('focus', reload);
  }, [isAsked, reload]);

  if (!(awarded ?? (found.state === 'there' && found.data))) return null;
  const { icon, label, text } = looks[kind];
  if (!small) return <Badge className="founding-badge" icon={icon} label={t(label)} description={t(text)} />;
  return (
    <span className="people-founding" role="img" aria-label={t(label)} data-tooltip={t(label)}>
      <Icon name={icon} size="sm" filled />
    </span>
  );
}
