import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { createCopyTable } from '#i18n/copy/copyTable.ts';
import { isSupportedUiLanguage, type UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

/** In the order of the supported languages: en, tr, de, fr, es, it, pt, nl, pl, ru. */
const copyOf = createCopyTable({
  'startup.failureTitle': [
    'Corvela could not open',
    'Corvela açılamadı',
    'Corvela konnte nicht öffnen',
    'Corvela n’a pas pu s’ouvrir',
    'Corvela no se ha podido abrir',
    'Non è stato possibile aprire Corvela',
    'Não foi possível abrir o Corvela',
    'Corvela kon niet worden geopend',
    'Nie udało się otworzyć Corvela',
    'Не удалось открыть Corvela',
  ],
  'startup.failureBody': [
    'Something went wrong while connecting. Your data is safe; nothing was deleted.',
    'Bağlanırken bir sorun çıktı. Verilerin güvende, hiçbir şey silinmedi.',
    'Beim Verbinden ist etwas schiefgegangen. Deine Daten sind sicher, es wurde nichts gelöscht.',
    'Un problème est survenu pendant la connexion. Tes données sont en sécurité, rien n’a été supprimé.',
    'Algo ha fallado al conectar. Tus datos están a salvo, no se ha borrado nada.',
    'Qualcosa è andato storto durante la connessione. I tuoi dati sono al sicuro, non è stato eliminato nulla.',
    'Algo correu mal ao estabelecer a ligação. Os teus dados estão seguros, nada foi apagado.',
    'Er ging iets mis bij het verbinden. Je gegevens zijn veilig, er is niets verwijderd.',
    'Coś poszło nie tak podczas łączenia. Twoje dane są bezpieczne, nic nie zostało usunięte.',
    'Что-то пошло не так при подключении. Твои данные в безопасности, ничего не удалено.',
  ],
  'startup.reasonLabel': ['WHY', 'NEDEN', 'GRUND', 'CAUSE', 'MOTIVO', 'MOTIVO', 'MOTIVO', 'REDEN', 'POWÓD', 'ПРИЧИНА'],
  'startup.recordLabel': [
    'RECORD ID',
    'KAYIT KODU',
    'BERICHTSNUMMER',
    'ID DU RAPPORT',
    'ID DEL INFORME',
    'ID DEL RAPPORTO',
    'ID DO RELATÓRIO',
    'RAPPORT-ID',
    'ID RAPORTU',
    'ID ОТЧЁТА',
  ],
  'startup.reason.timeout': [
    'Connection timed out',
    'Bağlantı zaman aşımına uğradı',
    'Die Verbindung hat zu lange gedauert',
    'La connexion a pris trop de temps',
    'La conexión ha tardado demasiado',
    'La connessione ha impiegato troppo tempo',
    'A ligação demorou demasiado',
    'Verbinden duurde te lang',
    'Łączenie trwało zbyt długo',
    'Подключение заняло слишком много времени',
  ],
  'startup.reason.version': [
    'Version mismatch',
    'Sürümler uyuşmuyor',
    'Versionen passen nicht zusammen',
    'Versions incompatibles',
    'Versiones incompatibles',
    'Versioni incompatibili',
    'Versões incompatíveis',
    'Versies passen niet bij elkaar',
    'Niezgodne wersje',
    'Версии не совпадают',
  ],
  'startup.reason.local': [
    'Local data could not be read',
    'Yerel veriler okunamadı',
    'Lokale Daten nicht lesbar',
    'Données locales illisibles',
    'No se pueden leer los datos locales',
    'Dati locali illeggibili',
    'Não é possível ler os dados locais',
    'Lokale gegevens niet leesbaar',
    'Nie można odczytać danych lokalnych',
    'Не удалось прочитать локальные данные',
  ],
  'startup.reason.unknown': [
    'Unknown error',
    'Bilinmeyen hata',
    'Unbekannter Fehler',
    'Erreur inconnue',
    'Error desconocido',
    'Errore sconosciuto',
    'Erro desconhecido',
    'Onbekende fout',
    'Nieznany błąd',
    'Неизвестная ошибка',
  ],
  'startup.retry': [
    'Try again',
    'Yeniden dene',
    'Erneut versuchen',
    'Réessayer',
    'Reintentar',
    'Riprova',
    'Tentar novamente',
    'Opnieuw proberen',
    'Spróbuj ponownie',
    'Повторить',
  ],
  'startup.retryAgain': [
    'That still failed — try safe mode',
    'Yine olmadı, güvenli modu dene',
    'Klappt noch nicht – abgesichert starten',
    'Toujours rien – essaie le mode sans échec',
    'Sigue fallando: prueba el modo seguro',
    'Ancora niente: prova la modalità provvisoria',
    'Continua a falhar: tenta o modo de segurança',
    'Lukt nog niet – probeer de veilige modus',
    'Nadal nie działa – wypróbuj tryb awaryjny',
    'Снова не вышло — попробуй безопасный режим',
  ],
  'startup.safeModeShort': [
    'Safe mode',
    'Güvenli mod',
    'Abgesicherter Modus',
    'Mode sans échec',
    'Modo seguro',
    'Modalità provvisoria',
    'Modo de segurança',
    'Veilige modus',
    'Tryb awaryjny',
    'Безопасный режим',
  ],
  'startup.copyRecord': [
    'Copy record',
    'Kaydı kopyala',
    'Bericht kopieren',
    'Copier le rapport',
    'Copiar informe',
    'Copia rapporto',
    'Copiar relatório',
    'Rapport kopiëren',
    'Kopiuj raport',
    'Скопировать отчёт',
  ],
  'startup.recordCopied': [
    'Record copied',
    'Kayıt kopyalandı',
    'Bericht kopiert',
    'Rapport copié',
    'Informe copiado',
    'Rapporto copiato',
    'Relatório copiado',
    'Rapport gekopieerd',
    'Raport skopiowany',
    'Отчёт скопирован',
  ],
  'startup.supportBefore': [
    'If this continues, share the record id with ',
    'Sorun sürerse kayıt kodunu şu ekiple paylaş: ',
    'Wenn das so bleibt, gib die Berichtsnummer weiter an den ',
    'Si le problème persiste, transmets l’ID du rapport à l’',
    'Si el problema continúa, envía el ID del informe a ',
    'Se il problema continua, invia l’ID del rapporto all’',
    'Se o problema continuar, envia o ID do relatório ao ',
    'Blijft dit gebeuren, deel de rapport-ID dan met ',
    'Jeśli to się powtarza, podaj ID raportu ',
    'Если это повторяется, передай ID отчёта в ',
  ],
  'startup.supportLink': [
    'support',
    'destek',
    'Support',
    'assistance',
    'soporte',
    'assistenza',
    'apoio',
    'support',
    'pomocy technicznej',
    'поддержку',
  ],
  'startup.supportAfter': [
    '. The record has no password, token, or private message.',
    '. Kayıtta parola, erişim anahtarı ya da özel mesaj yok.',
    '. Der Bericht enthält keine Passwörter, Zugangsschlüssel oder privaten Nachrichten.',
    '. Le rapport ne contient ni mot de passe, ni jeton, ni message privé.',
    '. El informe no contiene contraseñas, tokens ni mensajes privados.',
    '. Il rapporto non contiene password, token o messaggi privati.',
    '. O relatório não contém palavras-passe, tokens nem mensagens privadas.',
    '. In het rapport staan geen wachtwoorden, tokens of privéberichten.',
    '. Raport nie zawiera haseł, tokenów ani prywatnych wiadomości.',
    '. В отчёте нет паролей, токенов и личных сообщений.',
  ],
});

type StartupTextKey = Exclude<keyof ReturnType<typeof copyOf>, 'locale'>;

/** What the older start-up screen said of copying; it spoke English and Turkish only. */
const copyingTexts = {
  'startup.detailsCopied': { en: 'Support details copied', tr: 'Destek bilgileri kopyalandı' },
  'startup.copyFailed': {
    en: 'Support details could not be copied. Try exporting the logs instead.',
    tr: 'Destek bilgileri kopyalanamadı. Bunun yerine günlükleri dışa aktarmayı dene.',
  },
};

export type CopyingOutcome = keyof typeof copyingTexts;

/** Reads the storage itself: the settings may be what failed. */
export function getStartupLanguage(): UiLanguageCode {
  const settings = localPageStorage.readJson('zuvan-settings');
  const appearance = isRecord(settings) ? settings.appearanceSettings : undefined;
  const chosen = isRecord(appearance) ? appearance.language : undefined;
  const language = chosen || navigator.language.slice(0, 2).toLowerCase();
  return isSupportedUiLanguage(language) ? language : 'en';
}

/** A text of the start-up failure screen. It needs neither settings nor loaded languages. */
export function startupText(key: StartupTextKey | CopyingOutcome): string {
  const language = getStartupLanguage();
  if (key in copyingTexts) return copyingTexts[key as CopyingOutcome][language === 'tr' ? 'tr' : 'en'];
  return copyOf(language)[key as StartupTextKey];
}
