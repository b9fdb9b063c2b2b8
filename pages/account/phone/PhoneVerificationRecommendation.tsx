import { useId } from 'react';
import { createCopyTable } from '#i18n/copy/copyTable.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import './PhoneVerificationRecommendation.css';

const PHONE_VERIFICATION_COPY = createCopyTable({
  title: [
    'Phone verification',
    'Telefon doğrulaması',
    'Telefonbestätigung',
    'Vérification du téléphone',
    'Verificación del teléfono',
    'Verifica del telefono',
    'Verificação do telefone',
    'Telefoonverificatie',
    'Weryfikacja telefonu',
    'Подтверждение телефона',
  ],
  optional: [
    'Recommended for account security. You can skip this step and return to it in Settings.',
    'Hesap güvenliği için önerilir. Bu adımı atlayıp sonra Ayarlar’dan dönebilirsin.',
    'Empfohlen für die Sicherheit deines Kontos. Du kannst das überspringen und später in den Einstellungen nachholen.',
    'Recommandé pour la sécurité de ton compte. Tu peux passer cette étape et y revenir dans les Paramètres.',
    'Recomendado para la seguridad de tu cuenta. Puedes saltarte este paso y volver a él en Ajustes.',
    'Consigliata per la sicurezza dell’account. Puoi saltare questo passaggio e riprenderlo nelle Impostazioni.',
    'Recomendada para a segurança da tua conta. Podes saltar este passo e voltar a ele nas Definições.',
    'Aanbevolen voor de veiligheid van je account. Je kunt dit overslaan en later doen bij Instellingen.',
    'Zalecana dla bezpieczeństwa konta. Możesz pominąć ten krok i wrócić do niego w Ustawieniach.',
    'Рекомендуем для безопасности аккаунта. Этот шаг можно пропустить и вернуться к нему в настройках.',
  ],
  optionalSettings: [
    'Recommended for account security. This step is optional.',
    'Hesap güvenliği için önerilir. Bu adım isteğe bağlıdır.',
    'Empfohlen für die Sicherheit deines Kontos. Dieser Schritt ist freiwillig.',
    'Recommandé pour la sécurité de ton compte. Cette étape est facultative.',
    'Recomendado para la seguridad de tu cuenta. Este paso es opcional.',
    'Consigliata per la sicurezza dell’account. Questo passaggio è facoltativo.',
    'Recomendada para a segurança da tua conta. Este passo é opcional.',
    'Aanbevolen voor de veiligheid van je account. Deze stap is optioneel.',
    'Zalecana dla bezpieczeństwa konta. Ten krok jest opcjonalny.',
    'Рекомендуем для безопасности аккаунта. Этот шаг необязателен.',
  ],
  unavailable: [
    'Phone verification is currently unavailable.',
    'Telefon doğrulaması şu anda kullanılamıyor.',
    'Die Telefonbestätigung ist zurzeit nicht verfügbar.',
    'La vérification du téléphone est indisponible pour le moment.',
    'La verificación del teléfono no está disponible por ahora.',
    'La verifica del telefono non è disponibile al momento.',
    'A verificação do telefone não está disponível de momento.',
    'Telefoonverificatie is nu niet beschikbaar.',
    'Weryfikacja telefonu jest obecnie niedostępna.',
    'Подтверждение телефона пока недоступно.',
  ],
});

/** Recommends what can't be done yet, and says so. */
export function PhoneVerificationRecommendation({ surface }: { surface: 'onboarding' | 'settings' }) {
  const copy = PHONE_VERIFICATION_COPY(useLocale());
  const titleId = useId();
  return (
    <section className="phone-verification account-phone" data-phone-verification={surface} aria-labelledby={titleId}>
      <h3 id={titleId}>{copy.title}</h3>
      <p>{surface === 'onboarding' ? copy.optional : copy.optionalSettings}</p>
      <small>{copy.unavailable}</small>
    </section>
  );
}
