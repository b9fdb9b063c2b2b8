/*
 * Holds the French help centre: the contact form, the diagnostic export, links to legal documents,
 * the search field, and a set of help topics. A topic is spread over four flat keys that share a
 * slug, so they belong together only through the spelling of that prefix. Several texts address
 * the case without a connection, in which help can be read and a report copied but not sent. The
 * constant is plain data, and its relation to English exists only in type checking.
 */
import type { Translation } from '../../../catalogues/catalogue.ts';
import type { help as english } from '../../en/late/help.ts';

/**
 * In a topic, title and summary introduce it, steps holds the advice with \n between paragraphs,
 * and words lists comma-separated terms a person might type. topic.install-update.steps has three
 * \n and so four paragraphs, with {{website}} used twice. The words entries are chosen for French
 * rather than matched one to one: « mp » and « dm » both lead to private messages, and whole
 * phrases such as « écran noir » are allowed. Some steps quote labels:
 * topic.export-diagnostics.steps repeats the exact value of diagnostics.export, so renaming that
 * button means updating the quotation, or readers will look for a label that is gone.
 */
export const help = {
  actions: 'Obtenir de l’aide',
  connected: 'Connexion établie',
  'contact.answer': 'Nous répondons par e-mail.',
  'contact.copied': 'Rapport copié. Tu pourras l’envoyer une fois la connexion rétablie.',
  'contact.copy': 'Copier le rapport',
  'contact.description': 'Description',
  'contact.failed': 'Le rapport n’a pas pu être préparé. Réessaie.',
  'contact.hint': 'Le diagnostic n’est préparé que si tu l’exportes toi-même.',
  'contact.received': 'Ta demande nous est bien parvenue.',
  'contact.required': 'Indique un objet et une courte description.',
  'contact.sending': 'Envoi…',
  'contact.subject': 'Objet',
  'contact.submit': 'Envoyer en toute sécurité',
  'contact.title': 'Écris-nous',
  'diagnostics.canceled': 'Export annulé.',
  'diagnostics.export': 'Exporter le diagnostic expurgé',
  'diagnostics.exported': 'Diagnostic exporté.',
  'diagnostics.exporting': 'Export…',
  'diagnostics.failed': 'Le diagnostic n’a pas pu être exporté.',
  'diagnostics.hint': 'Le fichier JSON ne contient ni identifiants ni messages privés.',
  'diagnostics.title': 'Diagnostic',
  'legal.acceptableUse': 'Utilisation acceptable',
  'legal.guidelines': 'Règles de la communauté',
  'legal.privacy': 'Confidentialité',
  'legal.terms': 'Conditions',
  'legal.title': 'Documents juridiques',
  noMatch: 'Aucun sujet d’aide ne correspond à cette recherche.',
  offline: 'Aide hors ligne',
  offlineHint: 'Hors ligne, tu peux lire l’aide, copier un rapport et exporter le diagnostic.',
  resetSearch: 'Efface la recherche pour voir tous les sujets.',
  search: 'Chercher dans l’aide',
  'topic.communities.steps':
    'Sous « Découvrir », tu trouves des communautés ouvertes à tout le monde. Certaines te laissent entrer tout de suite, d’autres demandent d’abord.\nOn t’a envoyé une invitation ? Clique sur le lien, ou choisis « J’ai une invitation » sous « Communautés » et colle-le là. S’il ne marche plus, demandes-en un nouveau.\nTu peux lire, mais pas écrire ? Tu ne fais alors que visiter : rejoins d’abord la communauté. Dans certains canaux, seules les personnes qui la gèrent écrivent.\nC’est ta propre communauté ? Le menu à côté de son nom mène à tout ce que tu peux changer.',
  'topic.communities.summary': 'Trouve-en une, entre et participe.',
  'topic.communities.title': 'Communautés',
  'topic.communities.words':
    'groupe, serveur, canal, rejoindre, lien d’invitation, invitation, quitter, membres, rôles, modérateur, découvrir',
  'topic.direct-messages.steps':
    'Entrée envoie ton message, Maj + Entrée commence une nouvelle ligne.\nUne personne qui n’est pas dans tes amis reçoit parfois ton premier message comme une demande. Vous pourrez continuer dès qu’elle l’aura acceptée.\nTu ne peux pas écrire à quelqu’un ? Cette personne n’accepte peut-être que les messages de ses amis. Une demande d’ami peut aider.\nQuelqu’un t’embête ? Ouvre le menu en haut de la conversation : tu peux y mettre la personne en sourdine, la bloquer ou la signaler. Elle n’en saura rien.\nQui peut t’écrire, c’est toi qui le choisis, dans les paramètres de confidentialité.',
  'topic.direct-messages.summary': 'Écris, et choisis qui peut t’écrire.',
  'topic.direct-messages.title': 'Messages privés',
  'topic.direct-messages.words':
    'mp, dm, conversation, écrire, envoyer, demande, bloquer, sourdine, signaler, inconnu, spam, harcèlement',
  'topic.export-diagnostics.steps':
    'Choisis « Exporter le diagnostic expurgé » sur cette page, puis où enregistrer le fichier.\nJettes-y un œil : c’est du texte simple. Les mots de passe, les clés et les messages privés n’y sont pas.\nÉcris-nous d’abord, et envoie le fichier quand nous te le demandons. N’y ajoute jamais de mots de passe, de codes ni de messages privés.',
  'topic.export-diagnostics.summary': 'Un fichier qui nous montre ce qui cloche.',
  'topic.export-diagnostics.title': 'Exporter le diagnostic',
  'topic.export-diagnostics.words': 'journal, log, fichier, json, enregistrer, détails techniques',
  'topic.feed.steps':
    '« Accueil » montre les mentions, les réponses et les publications de tes communautés. « Suivis » ne garde que les personnes que tu suis.\nRien pour l’instant ? Rejoins une communauté ou suis quelqu’un, et des publications apparaîtront ici.\nTrop à la fois ? « Filtrer » ne montre que ce qui est non lu, enregistré ou d’aujourd’hui.\nLe signet d’une publication la garde pour plus tard. Tu la retrouves sous « Enregistrés ».\nUne publication ne s’ouvre dans son canal que tant que tu peux lire ce canal.',
  'topic.feed.summary': 'Vois les nouveautés, garde l’essentiel.',
  'topic.feed.title': 'Fil',
  'topic.feed.words': 'accueil, publication, mention, suivre, signet, enregistré, filtre, vide, actualités',
  'topic.getting-started.steps':
    'À gauche se trouvent tes espaces : « Accueil » montre les nouveautés, « Messages » est pour toi et tes amis, et dans « Communautés » tu retrouves des groupes.\nTu cherches quelqu’un ? Ouvre « Amis » et tape son nom.\nLa recherche tout en haut trouve des personnes, des communautés, des canaux et de l’aide, où que tu sois.\nTon nom, ton mot de passe, la langue et l’apparence sont dans les paramètres. La roue dentée en bas à gauche les ouvre.',
  'topic.getting-started.summary': 'Trouve tes repères, et tes amis.',
  'topic.getting-started.title': 'Premiers pas',
  'topic.getting-started.words':
    'commencer, débuter, trouver des amis, compte, profil, mot de passe, e-mail, langue, paramètres, mode sombre',
  'topic.install-update.steps':
    'Ouvre les paramètres de mise à jour. Ils affichent ta version et en cherchent une plus récente.\nS’il y en a une, télécharge-la là, puis redémarre pour l’installer. Ce que tu as écrit sans l’envoyer reste là.\nCorvela ne peut pas se mettre à jour ? Télécharge la dernière version sur {{website}} et installe-la par-dessus l’ancienne.\nWindows demande si tu fais confiance au fichier ? N’accepte que s’il vient de {{website}}.',
  'topic.install-update.summary': 'La dernière version, en toute sécurité.',
  'topic.install-update.title': 'Installer et mettre à jour',
  'topic.install-update.words': 'mise à jour, nouvelle version, télécharger, installateur, windows, réinstaller',
  'topic.report-problem.steps':
    'Écris ce que tu as fait, ce que tu attendais et ce qui s’est passé à la place. Ne mets ni mots de passe ni messages privés.\nAvec une connexion, ta demande nous parvient tout de suite. Cette page te dit si elle est arrivée, et nous répondons par e-mail.\nPas de connexion ? Copie ton rapport. Personne ne l’a tant que tu ne l’envoies pas.\nL’envoi ne marche pas ? Écris à {{email}}. Relis le diagnostic avant de le joindre.',
  'topic.report-problem.summary': 'Dis-nous ce qui s’est passé, nous t’aidons.',
  'topic.report-problem.title': 'Signaler un problème',
  'topic.report-problem.words': 'assistance, contact, bug, erreur, retour, réclamation, e-mail, vous écrire, humain',
  'topic.troubleshooting.steps':
    'Pas de connexion ? Le haut de la fenêtre te le dit. Tes messages attendent et partent d’eux-mêmes.\nQuelque chose bloque ? Quitte Corvela et relance-le. Si fermer ne fait que cacher la fenêtre, quitte depuis l’icône près de l’horloge.\nPas de notifications ? Vérifie que « Ne pas déranger » est désactivé et que ton système autorise les notifications de Corvela.\nToujours pas mieux ? Redémarre en mode sans échec depuis les paramètres avancés. Corvela n’utilise alors que l’essentiel.\nSi rien n’aide, écris-nous ce que tu as fait et ce que tu as vu.',
  'topic.troubleshooting.summary': 'Quand quelque chose bloque ou n’arrive pas.',
  'topic.troubleshooting.title': 'Résoudre un problème',
  'topic.troubleshooting.words':
    'plantage, figé, lent, cassé, hors ligne, pas de connexion, internet, pas de notifications, ne charge pas, redémarrer, mode sans échec',
  'topic.voice-screen-share.steps':
    'Personne ne t’entend ? Regarde ton micro dans le salon : barré, il est coupé.\nIl est allumé et on ne t’entend toujours pas ? Teste-le dans les paramètres de voix. Si la barre ne bouge pas, choisis un autre micro, ou autorise-le pour Corvela dans les réglages de ton système.\nTu n’entends personne ? Vérifie que le casque du salon n’est pas barré, et joue le son de test dans les paramètres de voix.\nPour montrer ton écran, entre d’abord dans le salon. Partage une seule fenêtre plutôt que tout l’écran : personne ne verra tes messages ni tes mots de passe.\nLe partage dure jusqu’à ce que tu l’arrêtes ou que tu partes. Les autres pourraient enregistrer ce qu’ils voient et entendent.',
  'topic.voice-screen-share.summary': 'On ne t’entend pas, ou tu n’entends rien.',
  'topic.voice-screen-share.title': 'Voix et partage d’écran',
  'topic.voice-screen-share.words':
    'micro, microphone, casque, haut-parleur, son, audio, caméra, appel, écho, muet, on ne m’entend pas, écran noir',
  topics: 'Sujets d’aide',
} satisfies Translation<typeof english>;
