/**
 * Supplies the English text of a help page: a contact form, a diagnostics export, legal links and
 * searchable topics. A topic spreads over four flat keys sharing one slug, `topic.<slug>.steps`,
 * `.summary`, `.title` and `.words`, so a slug must be renamed in all four. `steps` packs its
 * paragraphs into one string split by `\n`; `topic.getting-started.steps` has three breaks and so
 * four paragraphs. `words` is a comma-separated list of search terms. The `{{website}}` and
 * `{{email}}` tokens must keep their spelling for substitution. `topic.export-diagnostics.steps`
 * quotes the label in `diagnostics.export`, so the two change together.
 */
export const help = {
  actions: 'Support actions',
  connected: 'Connected',
  'contact.answer': 'We answer by email.',
  'contact.copied': 'Report copied. You can send it when you reconnect.',
  'contact.copy': 'Copy offline report',
  'contact.description': 'Description',
  'contact.failed': 'The report could not be prepared. Try again.',
  'contact.hint': 'Diagnostics are prepared only when you explicitly export them.',
  'contact.received': 'Support request received.',
  'contact.required': 'Enter a subject and a short description.',
  'contact.sending': 'Sending…',
  'contact.subject': 'Subject',
  'contact.submit': 'Submit securely',
  'contact.title': 'Write to us',
  'diagnostics.canceled': 'Export canceled.',
  'diagnostics.export': 'Export redacted diagnostics',
  'diagnostics.exported': 'Diagnostics exported.',
  'diagnostics.exporting': 'Exporting…',
  'diagnostics.failed': 'Diagnostics could not be exported.',
  'diagnostics.hint': 'The exported JSON omits credentials and private messages.',
  'diagnostics.title': 'Diagnostics',
  'legal.acceptableUse': 'Acceptable use',
  'legal.guidelines': 'Community guidelines',
  'legal.privacy': 'Privacy',
  'legal.terms': 'Terms',
  'legal.title': 'Legal documents',
  noMatch: 'No help topic matches this search.',
  offline: 'Offline help',
  offlineHint: 'You can read articles, copy a report, and export diagnostics offline.',
  resetSearch: 'Clear the search to see all topics.',
  search: 'Search help',
  'topic.communities.steps':
    'Under “Discover” you find communities that are open to everybody. Some let you in right away, others ask first.\nSomebody has invited you? Press their link, or choose “I have an invitation” under “Communities” and paste it there. If it no longer works, ask for a new one.\nYou can read, but not write? Then you’re only looking around: join first. In some channels only those who run the community write.\nIs it your own community? The menu beside its name leads to everything you can change.',
  'topic.communities.summary': 'Find one, get in and join the talk.',
  'topic.communities.title': 'Communities',
  'topic.communities.words':
    'community, group, server, channel, join, invite link, invitation, leave, members, roles, moderator, discover',
  'topic.direct-messages.steps':
    'Enter sends your message, Shift + Enter begins a new line.\nSomebody who isn’t your friend may get your first message as a request. You can go on once they accept it.\nYou can’t write to somebody? Perhaps they only take messages from friends. A friend request may help.\nSomebody bothers you? Open the menu at the top of your chat: there you can mute, block or report them. They aren’t told.\nWho may write to you is your choice, in the privacy settings.',
  'topic.direct-messages.summary': 'Write, and choose who writes to you.',
  'topic.direct-messages.title': 'Direct Messages',
  'topic.direct-messages.words':
    'dm, chat, write, send, request, block, mute, report, stranger, spam, harassment, private',
  'topic.export-diagnostics.steps':
    'Choose “Export redacted diagnostics” on this page, and where to save the file.\nHave a look at it: it’s plain text. Passwords, keys and private messages are left out.\nWrite to us first, and send the file when we ask for it. Never add passwords, codes or private messages.',
  'topic.export-diagnostics.summary': 'A file that shows us what goes wrong.',
  'topic.export-diagnostics.title': 'Export diagnostics',
  'topic.export-diagnostics.words': 'log, logs, file, json, save, technical details',
  'topic.feed.steps':
    'Home shows mentions, replies and posts from your communities. “Following” keeps only the people you follow.\nNothing there yet? Join a community or follow somebody, and their posts appear here.\nToo much at once? “Filter” shows only what’s unread, saved or from today.\nThe bookmark on a post saves it for later. You find it again under “Bookmarks”.\nA post opens in its channel only as long as you may read that channel.',
  'topic.feed.summary': 'See what’s new, and keep what matters.',
  'topic.feed.title': 'Feed',
  'topic.feed.words': 'home, post, mention, follow, bookmark, saved, filter, empty, timeline, news',
  'topic.getting-started.steps':
    'On the left are your places: “Home” shows what’s new, “Messages” is for you and your friends, and in “Communities” you meet groups.\nLooking for somebody? Open “Friends” and type their name.\nThe search at the top finds people, communities, channels and help, wherever you are.\nYour name, your password, the language and the look are in the settings. The gear at the bottom left opens them.',
  'topic.getting-started.summary': 'Find your way around, and your friends.',
  'topic.getting-started.title': 'Getting started',
  'topic.getting-started.words':
    'begin, new here, first steps, find friends, account, profile, password, email, language, settings, dark mode',
  'topic.install-update.steps':
    'Open the update settings. They show your version and look for a newer one.\nIf there is one, download it there and restart to install it. What you’ve written and not sent yet stays.\nCorvela can’t update itself? Get the newest version from {{website}} and install it over the old one.\nWindows asks whether you trust the file? Agree only if it comes from {{website}}.',
  'topic.install-update.summary': 'Get the newest version, safely.',
  'topic.install-update.title': 'Install and update',
  'topic.install-update.words': 'upgrade, new version, download, installer, setup, windows, reinstall',
  'topic.report-problem.steps':
    'Write what you did, what you expected and what happened instead. Leave out passwords and private messages.\nWhile you’re connected, your request reaches us at once. This page tells you whether it arrived, and we answer by email.\nNo connection? Copy your report. Nobody has it until you send it.\nIf submission is unavailable, contact {{email}}. Read through the diagnostics before you attach them.',
  'topic.report-problem.summary': 'Tell us what happened, and we’ll help.',
  'topic.report-problem.title': 'Report a problem',
  'topic.report-problem.words': 'support, contact, bug, error, feedback, complaint, email, write to you, human',
  'topic.troubleshooting.steps':
    'No connection? The top of the window tells you. Your messages wait and go out by themselves.\nSomething hangs? Quit Corvela and start it again. If closing only hides the window, quit from the icon in the tray.\nNo notifications? Check that “Do not disturb” is off, and that your system lets Corvela notify you.\nStill no better? Restart in safe mode, from the advanced settings. Corvela then runs with the essentials only.\nIf nothing helps, write to us what you did and what you saw.',
  'topic.troubleshooting.summary': 'When something hangs or doesn’t arrive.',
  'topic.troubleshooting.title': 'Troubleshooting',
  'topic.troubleshooting.words':
    'crash, frozen, slow, broken, offline, no connection, internet, no notifications, doesn’t load, restart, safe mode, upload fails',
  'topic.voice-screen-share.steps':
    'Nobody hears you? Look at your microphone in the room: crossed out means it’s off.\nIt’s on, and still nobody hears you? Test it in the voice settings. If the bar doesn’t move, choose another microphone, or allow it for Corvela in your system’s settings.\nYou hear nobody? See that the headphones in the room aren’t crossed out, and play the test sound in the voice settings.\nTo show your screen, join the room first. Share a single window rather than the whole screen, so that nobody sees your messages or passwords.\nYou share until you stop it or leave. Others could record what they see and hear.',
  'topic.voice-screen-share.summary': 'Nobody hears you, or you hear nobody.',
  'topic.voice-screen-share.title': 'Voice and screen sharing',
  'topic.voice-screen-share.words':
    'mic, microphone, headset, speaker, sound, audio, camera, call, echo, silent, mute, can’t hear me, black screen',
  topics: 'Help topics',
} as const;
