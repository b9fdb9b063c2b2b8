import { createCopyTable } from '#i18n/copy/copyTable.ts';

export const quickLockCopy = createCopyTable({
  eyebrow: [
    ...(['Quick lock', 'Hızlı kilit', 'Schnellsperre', 'Verrouillage rapide', 'Bloqueo rápido'] as const),
    ...(['Blocco rapido', 'Bloqueio rápido', 'Snelle vergrendeling', 'Szybka blokada', 'Быстрая блокировка'] as const),
  ],
  title: [
    ...(['Corvela is locked', 'Corvela kilitli', 'Corvela ist gesperrt', 'Corvela est verrouillé'] as const),
    ...(['Corvela está bloqueado', 'Corvela è bloccato', 'O Corvela está bloqueado'] as const),
    ...(['Corvela is vergrendeld', 'Corvela jest zablokowana', 'Corvela заблокирована'] as const),
  ],
  body: [
    'Your desktop session is still active, but chat content is hidden until you unlock this local view.',
    'Oturumun açık kalıyor. Kilidi açana kadar mesajların gizli.',
    'Du bleibst angemeldet. Deine Nachrichten sind verborgen, bis du entsperrst.',
    'Tu restes connecté. Tes messages sont masqués jusqu’au déverrouillage.',
    'Tu sesión sigue abierta. Tus mensajes quedan ocultos hasta que desbloquees.',
    'La tua sessione resta aperta. I messaggi sono nascosti finché non sblocchi.',
    'A tua sessão continua aberta. As mensagens ficam ocultas até desbloqueares.',
    'Je blijft ingelogd. Je berichten zijn verborgen tot je ontgrendelt.',
    'Twoja sesja trwa. Wiadomości są ukryte, dopóki nie odblokujesz aplikacji.',
    'Вход сохраняется. Сообщения скрыты, пока ты не снимешь блокировку.',
  ],
  password: [
    ...(['Account password', 'Hesap parolası', 'Passwort deines Kontos', 'Mot de passe du compte'] as const),
    ...(['Contraseña de la cuenta', 'Password dell’account', 'Palavra-passe da conta'] as const),
    ...(['Wachtwoord van je account', 'Hasło do konta', 'Пароль аккаунта'] as const),
  ],
  wrongPassword: [
    ...(['This password is wrong.', 'Bu parola yanlış.', 'Dieses Passwort stimmt nicht.'] as const),
    ...([
      'Ce mot de passe est incorrect.',
      'Esta contraseña no es correcta.',
      'Questa password non è corretta.',
    ] as const),
    ...(['Esta palavra-passe está errada.', 'Dit wachtwoord klopt niet.', 'To hasło jest nieprawidłowe.'] as const),
    'Пароль не подходит.',
  ],
  unlock: [
    ...(['Unlock locally', 'Kilidi aç', 'Entsperren', 'Déverrouiller', 'Desbloquear'] as const),
    ...(['Sblocca', 'Desbloquear', 'Ontgrendelen', 'Odblokuj', 'Разблокировать'] as const),
  ],
});
