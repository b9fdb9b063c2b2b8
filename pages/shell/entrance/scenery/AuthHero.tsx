import type { MessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { brandAssets } from '#ui/brand/brandAssets.ts';
import { Tag } from '#ui/controls/Tag.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './AuthHero.css';

interface HeroFeature {
  readonly icon: IconName;
  readonly tone: 'accent' | 'ink' | 'warm';
  readonly title: MessageKey<'auth'>;
  readonly body: MessageKey<'auth'>;
}

const AUTH_HERO_FEATURES: readonly HeroFeature[] = [
  {
    icon: 'users',
    tone: 'accent',
    title: 'hero.feature.communities.title',
    body: 'hero.feature.communities.body',
  },
  { icon: 'voice', tone: 'ink', title: 'hero.feature.voice.title', body: 'hero.feature.voice.body' },
  { icon: 'live', tone: 'warm', title: 'hero.feature.live.title', body: 'hero.feature.live.body' },
  { icon: 'inbox', tone: 'accent', title: 'hero.feature.messages.title', body: 'hero.feature.messages.body' },
];

/** Says beside the sign-in form what waits behind it. */
export function AuthHero() {
  const { t } = useTranslation('auth');
  return (
    <section className="auth-hero shell-auth-hero" aria-labelledby="auth-hero-title">
      <p className="shell-auth-hero-brand">
        <BrandMark size={36} />
        <b>{brandAssets.name}</b>
        <Tag tone="accent" size="m">
          Beta
        </Tag>
      </p>
      <p className="shell-auth-hero-kicker">{t('hero.login.kicker')}</p>
      <h2 id="auth-hero-title">{t('hero.login.title')}</h2>
      <p className="shell-auth-hero-body">{t('hero.login.body')}</p>
      <ul>
        {AUTH_HERO_FEATURES.map(({ icon, tone, title, body }) => (
          <li key={icon} data-tone={tone}>
            <span aria-hidden="true">
              <Icon name={icon} filled />
            </span>
            <div>
              <b>{t(title)}</b>
              <p>{t(body)}</p>
            </div>
          </li>
        ))}
      </ul>
    </section>
  );
}
