import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { AuthGuard } from '@core/account/auth.guard';
import { CoreModule } from '@core/core.module';

const routes: Routes = [
  {
    path: 'forms',
    loadComponent: () =>
      import('./forms-overview/forms-overview.component').then(
        (file) => file.FormsOverviewComponent,
      ),
    canActivate: [AuthGuard],
    data: { depth: 0 },
  },
  {
    path: 'forms/fills/:form_id/:id',
    loadComponent: () =>
      import('./forms-form-fill/forms-form-fill.component').then(
        (file) => file.FormsFormFillComponent,
      ),
    canActivate: [AuthGuard],
    data: { depth: 1 },
  },
];

@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, FormsFeatureModule),
  ],
})
export class FormsFeatureModule {}
