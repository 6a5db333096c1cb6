/*
 * Declares the forms feature and its pages. The feature carries the menu entry and a loader for
 * its start code, and each route passes it to featurePage together with a lazy import, so a page's
 * component is fetched when it is needed.
 */
import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { CoreModule } from '@core/core.module';
import { Feature } from '@shell/frame/features/feature.model';
import { featurePage } from '@shell/frame/features/feature-page';

/**
 * The id of the navigation item has to equal FORMS_NAVIGATION_ID, by which FormsService finds the
 * item and sets its count.
 */
export const FORMS_FEATURE: Feature = {
  settingKey: 'EXTENSIONS_ZENTORY_FORMS',
  navigationItem: {
    id: 'zentory_forms',
    i18n_key: 'item.forms',
    routingPath: '/forms/',
    icon: 'forms_outline.svg',
    ordering: 42,
    count: null,
  },
  load: () => import('./forms.start'),
};

const loadOverview = () =>
  import('./overview/forms-overview.component').then((file) => file.FormsOverviewComponent);

/**
 * Serves both creating and editing; only the edit route carries an id.
 */
const loadSettings = () =>
  import('./editor/settings/forms-create-form.component').then(
    (file) => file.FormsCreateFormComponent,
  );

/**
 * The paths repeat those of FormsRoutes, so a change has to be made in both places.
 */
const routes: Routes = [
  featurePage(FORMS_FEATURE, 'forms', 0, loadOverview),
  featurePage(FORMS_FEATURE, 'forms/menu/:id', 0, loadOverview),
  featurePage(FORMS_FEATURE, 'forms/hidden', 1, () =>
    import('./overview/forms-overview-hidden.component').then(
      (file) => file.FormsOverviewHiddenComponent,
    ),
  ),
  featurePage(FORMS_FEATURE, 'forms/fills/:form_id/:id', 1, () =>
    import('./filling/forms-form-fill.component').then((file) => file.FormsFormFillComponent),
  ),
  featurePage(FORMS_FEATURE, 'forms/create', 1, loadSettings),
  featurePage(FORMS_FEATURE, 'forms/edit/:id', 2, loadSettings),
  featurePage(FORMS_FEATURE, 'forms/edit_pages/:id', 3, () =>
    import('./editor/edit-pages/forms-edit-pages.component').then(
      (file) => file.FormsEditPagesComponent,
    ),
  ),
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, FormsFeatureModule),
  ],
})
export class FormsFeatureModule {}
