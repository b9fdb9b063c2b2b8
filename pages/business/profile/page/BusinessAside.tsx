import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { externalLinkService } from '#shell/links/externalLinkService.ts';
import { OutsideLink } from '#shell/links/OutsideLink.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { Disclosure } from '#ui/lists/Disclosure.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { BusinessCommunityPanel } from '../../community/BusinessCommunityPanel.tsx';
import type { BusinessRecord } from '../../contract/businessRecord.ts';
import './BusinessAside.css';

/** What there is to know about a business before one trusts it. */
export function BusinessAside({ business }: { business: BusinessRecord }) {
  const { t, locale } = useTranslation('business');
  const { description, industry, headquartersCountry, foundedYear, websiteUrl, verifiedBusiness } = business;
  const site = websiteUrl && externalLinkService.getDisplayDomain(websiteUrl);
  const facts = [
    industry && { label: t('about.category'), value: industry },
    headquartersCountry && { label: t('about.location'), value: nameCountry(headquartersCountry, locale) },
    foundedYear && { label: t('about.founded'), value: foundedYear },
    websiteUrl && { label: t('about.website'), value: <OutsideLink href={websiteUrl}>{site}</OutsideLink> },
  ].filter(fact => !!fact);
  return (
    <Panel className="business-aside" label={t('about.title')}>
      <ScrollArea overlay>
        <BusinessCommunityPanel organizationId={business.organizationId} />
        {(description || facts.length > 0) && (
          <section>
            <h2>{t('about.title')}</h2>
            {description && <p>{description}</p>}
            {facts.length > 0 && <KeyValue rows={facts} />}
          </section>
        )}
        {verifiedBusiness && (
          <section>
            <h2>{t('verified.title')}</h2>
            <p>{t('verified.body')}</p>
            <Disclosure heading={t('verified.how')}>
              <p>{t('verified.explanation')}</p>
            </Disclosure>
          </section>
        )}
        {site && (
          <section>
            <h2>{t('purchase.title')}</h2>
            <p>{t('purchase.body', { site })}</p>
          </section>
        )}
      </ScrollArea>
    </Panel>
  );
}

/** Countries go by their two letters; whatever else a business has written stays as it is. */
function nameCountry(country: string, locale: UiLanguageCode): string {
  if (!/^[A-Z]{2}$/.test(country)) return country;
  return new Intl.DisplayNames(getUiLanguageTag(locale), { type: 'region' }).of(country) ?? country;
}
