import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { CutPictureDialog } from '#people/media/CutPictureDialog.tsx';
import { explainFailure } from '#shell/notices/socialError.ts';
import { useImageAddress } from '#ui/media/useImageAddress.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { CommunityCover } from '../../branding/CommunityArt.tsx';
import { type BrandingKind, communityBrandingService } from '../../branding/communityBrandingService.ts';
import { fitIcon } from '../../branding/fitIcon.ts';
import { ImageRow } from '../../branding/ImageRow.tsx';
import type { SettingsGroupProps } from './settingsDraft.ts';

interface BrandingGroupProps extends SettingsGroupProps {
  communityId: string;
}

const words = {
  icon: {
    label: 'communitySettings.icon',
    hint: 'communitySettings.iconHint',
    choose: 'communitySettings.chooseIcon',
    replace: 'communitySettings.replaceIcon',
  },
  banner: {
    label: 'communitySettings.banner',
    hint: 'communitySettings.bannerHint',
    choose: 'communitySettings.chooseBanner',
    replace: 'communitySettings.replaceBanner',
  },
} as const;

/** The community's face, as others will see it. */
export function BrandingGroup({ communityId, draft, disabled, onChange }: BrandingGroupProps) {
  const { t, locale } = useTranslation('common');
  const [fault, setFault] = useState<string>();
  const [uncut, setUncut] = useState<File>();
  const icon = useImageAddress(draft.icon);
  const banner = useImageAddress(draft.banner);
  const look = { id: communityId, name: draft.name || '?', icon: '', bannerUrl: banner };

  async function choose(kind: BrandingKind, chosen: File | undefined) {
    const file = chosen && kind === 'icon' ? await fitIcon(chosen) : chosen;
    const verdict = file && communityBrandingService.validate(file, kind);
    const isRefused = verdict && !verdict.ok;
    setFault(isRefused ? explainFailure(verdict.error, locale) : undefined);
    if (isRefused) return;
    if (file && kind === 'banner') setUncut(file);
    else onChange({ [kind]: file ?? null });
  }
  return (
    <section aria-label={t('communitySettings.branding')}>
      <div className="communities-branding-preview">
        <CommunityCover community={look} height="page" />
        <PlaceMark community={{ ...look, avatarUrl: icon }} size={72} />
      </div>
      {(['icon', 'banner'] as const).map(kind => (
        <ImageRow
          key={kind}
          label={t(words[kind].label)}
          hint={t(words[kind].hint)}
          verb={t(words[kind][draft[kind] ? 'replace' : 'choose'])}
          image={draft[kind]}
          disabled={disabled}
          onChoose={file => void choose(kind, file)}
        />
      ))}
      {uncut && (
        <CutPictureDialog
          title={t(words.banner.label)}
          file={uncut}
          onCut={banner => onChange({ banner })}
          onClose={() => setUncut(undefined)}
        />
      )}
      {fault && (
        <Notice tone="danger" icon="warning">
          {fault}
        </Notice>
      )}
    </section>
  );
}
