import { NavigationRow } from '@core/navigation/navigation.model';
import { RoutePaths } from '@core/route-paths';

/** The items that every installation has. */
export const BaseNavigationItems: NavigationRow = [
  {
    id: 'start',
    i18n_key: 'item.news',
    routingPath: '/',
    icon: 'start_outline.svg',
    ordering: 0,
    count: null,
  },
  {
    id: 'chat',
    i18n_key: 'item.chat',
    routingPath: '/chat',
    icon: 'chat_outline.svg',
    ordering: 20,
    count: null,
  },
  {
    // Spelled so in the servers' settings, which put the items in order by their ids.
    id: 'contaxts',
    i18n_key: 'item.contacts',
    routingPath: RoutePaths.contactsList,
    icon: 'contacts_outline.svg',
    ordering: 40,
    count: null,
  },
  {
    id: 'settings',
    i18n_key: 'item.settings',
    routingPath: RoutePaths.appSettings,
    icon: 'settings_outline.svg',
    ordering: 999,
    count: null,
  },
];
