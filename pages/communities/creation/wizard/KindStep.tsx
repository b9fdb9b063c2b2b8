/*
 * Lets people choose what kind of community they found, and shows the offers for the kind that is
 * chosen. The choice itself lives with the caller: kind comes in, and a new one goes out through
 * onChange.
 */
import { isCommunityKindEnabled } from '#core/config/releaseGates.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { CommunityOffers } from '../../membership/CommunityOffers.tsx';
import type { CommunityKind } from '../../records/communityKind.ts';

/**
 * The cards appear in this order. Each value also picks the messages
 * `communityCreate.kind.<value>.title` and `.description`.
 */
const communityKindOptions = [
  { value: 'text', icon: 'forum' },
  { value: 'radio', icon: 'broadcast' },
  { value: 'podcast', icon: 'headphones' },
] as const;

interface KindStepProps {
  kind: CommunityKind;
  onChange(kind: CommunityKind): void;
}

export function KindStep({ kind, onChange }: KindStepProps) {
  const { t } = useTranslation('common');
  return (
    <>
      <h3>{t('communityCreate.question')}</h3>
      <p>{t('communityCreate.questionBody')}</p>
      <ChoiceCards<CommunityKind>
        label={t('communityCreate.stepType')}
        value={kind}
        options={communityKindOptions.map(({ value, icon }) => {
          // A kind whose gate is closed keeps its card, but disabled and with the hint that it
          // comes later.
          const isOffered = isCommunityKindEnabled(value);
          return {
            value,
            icon,
            label: t(`communityCreate.kind.${value}.title`),
            hint: isOffered ? t(`communityCreate.kind.${value}.description`) : t('communityCreate.comingLater'),
            disabled: !isOffered,
          };
        })}
        onChange={onChange}
      />
      <CommunityOffers kind={kind} />
    </>
  );
}
