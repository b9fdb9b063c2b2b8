import type { UiLanguageCode } from '#contract/languages.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { MentionCandidate, MentionSurface } from '../text/mentionClient.ts';
import { everyone } from './everyone.ts';
import { type MentionCopy, mentionCopy } from './mentionCopy.ts';
import { SuggestionList } from './parts/SuggestionList.tsx';

interface MentionAutocompleteListProps {
  id?: string | undefined;
  candidates: readonly MentionCandidate[];
  activeIndex: number;
  language: UiLanguageCode;
  surface: MentionSurface;
  communityName?: string | null | undefined;
  onHover: (index: number) => void;
  onSelect: (candidate: MentionCandidate) => void;
}

/** The people whom the writer may mean, and why them. */
export function MentionAutocompleteList({
  id,
  candidates,
  activeIndex,
  language,
  surface,
  communityName,
  onHover,
  onSelect,
}: MentionAutocompleteListProps) {
  if (!candidates.length) return null;
  const copy = mentionCopy(language);
  return (
    <SuggestionList
      id={id}
      label={copy.listbox}
      activeIndex={activeIndex}
      onHover={onHover}
      onSelect={index => onSelect(candidates[index]!)}
      suggestions={candidates.map(candidate => {
        const { userId, handle, displayName, noteCode } = candidate;
        if (candidate === everyone) {
          return { key: handle, start: <Icon name="users" size={24} />, title: copy.everyone, detail: `@${handle}` };
        }
        const why = explain(candidate, copy, communityName);
        return {
          key: userId,
          start: <MemberAvatar userId={userId} displayName={displayName} size={24} imageAlt="" />,
          title: displayName,
          detail: why ? `@${handle} · ${why}` : `@${handle}`,
          muted: noteCode !== null,
        };
      })}
    >
      {surface !== 'public' && <p>{copy.wontNotify}</p>}
    </SuggestionList>
  );
}

function explain({ rank, noteCode }: MentionCandidate, copy: MentionCopy, communityName: string | null | undefined) {
  if (noteCode) return copy.notNotified;
  if (rank === 1) return copy.friend;
  return rank === 2 && communityName ? copy.member(communityName) : undefined;
}
