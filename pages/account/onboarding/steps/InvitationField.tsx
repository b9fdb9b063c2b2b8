import { useMemberCount } from '#communities/copy/useMemberCount.ts';
import { explainInvitation } from '#communities/invitations/explainInvitation.ts';
import { findInvitedPlace } from '#communities/invitations/findInvitedPlace.ts';
import { findMeetingLink } from '#communities/invitations/inviteLink.ts';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';

/** Shorter than any code. */
const shortest = 8;
const typingPause = 250;

/** Takes what somebody was sent, and shows at once where it leads. */
export function InvitationField({ text, onChange }: { text: string; onChange(text: string): void }) {
  const { t, locale } = useTranslation('common');
  const countMembers = useMemberCount();
  // A meeting says what it is at its own door.
  const isSought = text.trim().length >= shortest && !findMeetingLink(text);
  const look = onceTyped(() => findInvitedPlace(text), typingPause);
  const found = useLoaded(isSought ? text : undefined, look);
  const refusal = useFailure(found);
  const place = found.data;
  return (
    <>
      <Field label={t('onboarding.inviteCode')} error={refusal && explainInvitation(refusal, locale)}>
        <TextInput
          size="l"
          value={text}
          onChange={onChange}
          autoComplete="off"
          spellCheck={false}
          placeholder="zuvan://invite/..."
        />
      </Field>
      {place && (
        <div className="account-onboarding-rows" role="status">
          <ListRow
            start={
              <PlaceMark
                community={{ id: place.id ?? place.name, name: place.name, avatarUrl: place.icon }}
                size={42}
              />
            }
            title={place.name}
            detail={place.memberCount !== undefined && countMembers(place.memberCount)}
          />
        </div>
      )}
    </>
  );
}
