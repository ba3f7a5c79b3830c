[assembly: AvaloniaTestApplication(typeof(Hollowmere.Gallery.Headless))]
[assembly: AvaloniaTestIsolation(AvaloniaTestIsolationLevel.PerAssembly)]
[assembly: CollectionBehavior(DisableTestParallelization = true)]
