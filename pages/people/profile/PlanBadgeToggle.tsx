import { useChoices } from '#core/loading/useChoices.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { profileScreenService } from './profileScreenService.ts';

/** Whether others see one's plan beside one's name. */
export function PlanBadgeToggle({ userId }: { userId: string }) {
  const { t } = useSettingsTranslation();
  const choices = useChoices<boolean>();
  const context = useLoaded(userId, () => profileScreenService.readContext(userId));

  async function change(showPlanBadge: boolean) {
    const answer = await profileScreenService.setBadge(showPlanBadge);
    if (answer.ok) context.update(last => ({ ...last, showPlanBadge }));
    else pushFailure(answer.error, 'planBadgeRefusal');
  }
  return (
    <WhenLoaded loaded={context} skeleton={null}>
      {({ showPlanBadge }) => (
        <Switch
          label={t('profile.showPlan')}
          hint={t('profile.showPlanHint')}
          checked={choices.show(userId, showPlanBadge)}
          onChange={next => void choices.choose(userId, next, change(next))}
        />
      )}
    </WhenLoaded>
  );
}
