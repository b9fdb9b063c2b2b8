import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import './ReportedText.css';

interface ReportedVersionProps {
  text: string;
  version: string;
  writtenAt?: string | undefined;
  actingAs?: 'user' | 'business' | undefined;
}

/** What somebody has written, which version of it that is, and for whom they wrote. */
export function ReportedVersion({ text, version, writtenAt, actingAs }: ReportedVersionProps) {
  const { t } = useTranslation('reportDesks');
  return (
    <figure>
      <blockquote className="operator-case-quote" dir="auto">
        {text}
      </blockquote>
      <figcaption>
        {[
          t('text.version', { version }),
          writtenAt && dateTimeService.formatCompactDateTime(writtenAt),
          actingAs && t(`postedAs.${actingAs}`),
        ]
          .filter(Boolean)
          .join(' · ')}
      </figcaption>
    </figure>
  );
}
