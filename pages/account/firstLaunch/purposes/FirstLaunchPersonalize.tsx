import { FIRST_LAUNCH_PURPOSES } from '#core/settings/firstLaunchPlan.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { useFirstLaunchSetup } from '../wizard/useFirstLaunchSetup.ts';
import './FirstLaunchPersonalize.css';

const pictures = import.meta.glob<string>('./pictures/*.svg', { eager: true, query: '?url', import: 'default' });

/** What somebody is here for decides which steps they see. */
export function FirstLaunchPersonalize() {
  const { t } = useTranslation('firstLaunch');
  const { setup, change } = useFirstLaunchSetup();
  const { purposeIds: chosen, reviewAllSetup } = setup;
  return (
    <>
      <fieldset className="account-purposes" aria-label={t('personalize.legend')}>
        {FIRST_LAUNCH_PURPOSES.map(id => (
          <Checkbox
            key={id}
            className="account-purpose"
            checked={chosen.includes(id)}
            onChange={isChosen =>
              void change({ purposeIds: isChosen ? [...chosen, id] : chosen.filter(one => one !== id) })
            }
            label={
              <>
                <PageImage src={pictures[`./pictures/${id}.svg`]} alt="" />
                <b>{t(`personalize.purposes.${id}.title`)}</b>
              </>
            }
            hint={t(`personalize.purposes.${id}.body`)}
          />
        ))}
      </fieldset>
      <p className="account-setup-note">
        <Icon name="lock" size="sm" />
        {t('personalize.helper')}
      </p>
      <Switch
        label={t('personalize.reviewAll')}
        hint={t('personalize.reviewAllHint')}
        checked={reviewAllSetup}
        onChange={isOn => void change({ reviewAllSetup: isOn })}
      />
    </>
  );
}
