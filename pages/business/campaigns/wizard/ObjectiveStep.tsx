import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { placements } from '../../ads/plannedAd.ts';
import { type AdCampaignDraft, type Objective, objectives } from '../campaign.ts';
import { campaignText } from '../campaignText.ts';
import type { StepProps } from './stepProps.ts';

/** What the button of an ad does for each goal, until somebody chooses otherwise. */
const buttons: Record<Objective, AdCampaignDraft['creative']['cta']> = {
  traffic: 'visit_site',
  profile_visits: 'follow',
  video_views: 'watch',
};

export function ObjectiveStep({ draft, onChange, errorOf }: StepProps) {
  const { t } = campaignText.useTexts();
  const choose = (objective: Objective) =>
    onChange({
      objective,
      placements: objective === 'video_views' ? draft.placements : ['feed'],
      creative: { ...draft.creative, cta: buttons[objective] },
    });
  return (
    <>
      <Field label={t('name')} hint={t('nameHint')} error={errorOf('name')} required>
        <TextInput value={draft.name} maxLength={120} autoComplete="off" onChange={name => onChange({ name })} />
      </Field>
      <ChoiceCards
        label={t('objective')}
        value={draft.objective}
        options={objectives.map(value => ({
          value,
          label: t(`objective.${value}`),
          hint: t(`objectiveHint.${value}`),
        }))}
        onChange={choose}
      />
      <section>
        <GroupHeading>{t('placement')}</GroupHeading>
        {placements.map(place => (
          <Checkbox
            key={place}
            label={t(`placement.${place}`)}
            hint={t(`placementHint.${place}`)}
            checked={draft.placements.includes(place)}
            disabled={place === 'live_now_discovery' && draft.objective !== 'video_views'}
            onChange={isChosen =>
              onChange({
                placements: isChosen ? [...draft.placements, place] : draft.placements.filter(one => one !== place),
              })
            }
          />
        ))}
        <Checkbox
          disabled
          checked={false}
          label={t('placement.clips')}
          hint={t('placement.soon')}
          onChange={() => {}}
        />
        {errorOf('placement') && (
          <p className="business-campaign-fault" role="alert">
            {errorOf('placement')}
          </p>
        )}
      </section>
    </>
  );
}
