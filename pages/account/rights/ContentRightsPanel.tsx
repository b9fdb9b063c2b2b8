import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import {
  type ContentRightScope,
  contentRightScopes,
  contentRights,
  contentRightsPolicyVersion,
} from './contentRights.ts';

/** What others may do with what the person publishes, each permission on its own. */
export function ContentRightsPanel() {
  const { t } = useTranslation('monetization');
  const { userId } = useShell();
  const rights = useLoaded(userId, contentRights.readSafetyStatus);
  /** What is being stored. The others can be chosen meanwhile. */
  const [open, setOpen] = useState<readonly ContentRightScope[]>([]);
  const policy = t('rights.policyVersion', { version: contentRightsPolicyVersion });

  async function change(scope: ContentRightScope, isGranted: boolean) {
    setOpen(last => [...last, scope]);
    const answer = await contentRights.changeContentRight(scope, isGranted);
    setOpen(last => last.filter(one => one !== scope));
    // It stands on record now, whether or not the rest can be read again.
    if (answer.ok) rights.update(last => ({ ...last, [scope]: isGranted ? 'GRANTED' : 'REVOKED' }));
    else pushFailure(answer.error);
  }
  return (
    <section id="legal-rights">
      <h3>{t('title.rights')}</h3>
      <p>{t('rights.settingsDescription')}</p>
      <WhenLoaded loaded={rights} skeleton={<Skeleton rows={9} />}>
        {known =>
          contentRightScopes.map(scope => (
            <Switch
              key={scope}
              label={t(`rights.${scope}`)}
              hint={`${t(`rights.${known[scope] ?? 'LEGACY_NOT_RECORDED'}`)} · ${policy}`}
              disabled={open.includes(scope)}
              checked={known[scope] === 'GRANTED'}
              onChange={isGranted => void change(scope, isGranted)}
            />
          ))
        }
      </WhenLoaded>
    </section>
  );
}
